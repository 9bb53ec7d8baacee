import type { AnalyticsItem } from '../../analytics'

/** Says what taps on an element, and on all in it, are about: `<button {...tapsAbout('Coupon', id)}>`. Else it is the screen. */
export const tapsAbout = (type: string, value?: string | number) => ({ 'data-about': JSON.stringify({ type, value }) })

/** The same for what such a tap leads to: an error, a question, the ways in for a guest. */
export const messagesAbout = (type: string, value?: string | number) => ({
  'data-messages-about': JSON.stringify({ type, value }),
})

const read = (attribute: string) => (element: Element) => {
  const about = element.closest(`[${attribute}]`)?.getAttribute(attribute)
  return about ? (JSON.parse(about) as AnalyticsItem) : undefined
}
export const itemOf = read('data-about')
export const messageItemOf = read('data-messages-about')
