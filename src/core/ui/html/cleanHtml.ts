import DOMPurify, { type Config } from 'dompurify'
import { logger } from '../../device/logger'
import { imageSource } from './imageSource'
import { setImage, setStyle, showOutsideImages } from './outsideImages'
import { addresses, dropHiddenAddresses } from './readStyle'

const log = logger('HtmlWidgetFactory')
const purifier = DOMPurify()

purifier.addHook('afterSanitizeAttributes', (element) => {
  if (element instanceof HTMLImageElement) {
    const source = imageSource(element.getAttribute('src') ?? '', log)
    if (source) setImage(element, source)
    else element.remove()
  }
  if (element instanceof HTMLTableElement) fitScreen(element)
  if (none.test(element.getAttribute('bgcolor') ?? '')) element.removeAttribute('bgcolor')
  if (!(element instanceof HTMLElement) || !element.hasAttribute('style')) return
  keepInPlace(element.style)
  dropMissingGround(element.style)
  dropHiddenAddresses(element.style)
  const allowed = element.style.cssText.replace(addresses, (all, address?: string) => {
    if (address === undefined) return all
    const source = imageSource(address, log)
    return source ? `url("${source}")` : 'none'
  })
  setStyle(element, allowed)
})

const moving = ['position', 'transform', 'translate', 'scale', 'rotate', 'zoom']

/** Out of the flow of the text it could lie over something else, or out of sight. */
function keepInPlace(style: CSSStyleDeclaration) {
  for (const name of [...style]) {
    const pulls = name.startsWith('margin') && style.getPropertyValue(name).includes('-')
    if (pulls || moving.includes(name)) style.removeProperty(name)
  }
}

const none = /^(none|transparent|initial|inherit|unset|rgba\(.*, 0\)|)$/

/** Pasted words often say that they have none: they stand on the app's own, in its colours. */
function dropMissingGround(style: CSSStyleDeclaration) {
  if (none.test(style.backgroundColor) && none.test(style.backgroundImage)) style.removeProperty('background')
}

/** Mails are made for large screens: a table as wide as those gives way. */
function fitScreen(table: HTMLTableElement) {
  const width = table.style.width || table.width
  if (/^\d+(px)?$/.test(width)) table.style.width = `min(100%, ${Number.parseInt(width, 10)}px)`
}

const rules: Config = {
  USE_PROFILES: { html: true },
  FORBID_TAGS: ['form', 'input', 'select', 'textarea', 'dialog', 'audio', 'video', 'source', 'map'],
  FORBID_ATTR: ['srcset', 'popover', 'popovertarget', 'autofocus', 'tabindex', 'background'],
  ALLOW_DATA_ATTR: false,
  // The launcher decides which links open; here only those must go that would run.
  ALLOW_UNKNOWN_PROTOCOLS: true,
  SANITIZE_NAMED_PROPS: true,
}

/** The editors' markup as views that run nothing, send nothing and stay where they are put. */
export const cleanHtml = (html: string): Node =>
  showOutsideImages(
    purifier.sanitize(html, {
      ...rules,
      FORBID_TAGS: [...rules.FORBID_TAGS!, 'style'],
      FORBID_ATTR: [...rules.FORBID_ATTR!, 'class'],
      RETURN_DOM_FRAGMENT: true,
    }) ?? document.createDocumentFragment(),
  )

/** The same for a whole page with its style sheets. Only for a shadow root: there they reach nothing else. */
export const cleanPage = (html: string): Node =>
  showOutsideImages(
    purifier.sanitize(html, {
      ...rules,
      ADD_TAGS: ['style'],
      FORCE_BODY: true,
      WHOLE_DOCUMENT: true,
      RETURN_DOM: true,
    })!,
  )
