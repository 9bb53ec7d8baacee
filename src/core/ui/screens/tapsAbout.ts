import type { AnalyticsItem } from '../../analytics'

/** Says what taps on an element, and on all in it, are about: `<button {...tapsAbout('Coupon', id)}>`. Else it is the screen. */
export const tapsAbout = (type: string, value?: string | number) => ({ 'data-about': JSON.stringify({ type, value }) })

export function itemOf(element: Element): AnalyticsItem | undefined {
  const about = element.closest('[data-about]')?.getAttribute('data-about')
  return about ? JSON.parse(about) : undefined
}
