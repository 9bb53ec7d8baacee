import DOMPurify from 'dompurify'
import { logger } from '../../device/logger'
import { imageSource } from './imageSource'

const log = logger('HtmlWidgetFactory')
const purifier = DOMPurify()

purifier.addHook('afterSanitizeAttributes', (element) => {
  if (element instanceof HTMLImageElement) {
    const source = imageSource(element.getAttribute('src') ?? '', log)
    if (source) element.src = source
    else element.remove()
  }
  if (!(element instanceof HTMLElement) || !element.hasAttribute('style')) return
  // Out of the flow of the text it could lie over something else.
  element.style.removeProperty('position')
  // As the browser writes it, each address stands between double quotes.
  element.style.cssText = element.style.cssText.replace(/url\("((?:[^"\\]|\\.)*)"\)/g, (_, address) => {
    const source = imageSource(address, log)
    return source ? `url("${source}")` : 'none'
  })
})

/** HTML from the editors as views that run nothing, send nothing and stay where they are put. */
export const cleanHtml = (html: string) =>
  purifier.sanitize(html, {
    USE_PROFILES: { html: true },
    FORBID_TAGS: ['form', 'input', 'select', 'textarea', 'style', 'dialog', 'audio', 'video', 'source', 'map'],
    FORBID_ATTR: ['class', 'srcset', 'popover', 'popovertarget', 'autofocus', 'tabindex', 'background'],
    ALLOW_DATA_ATTR: false,
    // The launcher decides which links open; here only those must go that would run.
    ALLOW_UNKNOWN_PROTOCOLS: true,
    SANITIZE_NAMED_PROPS: true,
    RETURN_DOM_FRAGMENT: true,
  }) ?? ''
