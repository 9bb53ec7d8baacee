import { from, switchMap } from 'rxjs'
import { guardImage } from '../../files/checkImage'
import { html } from '../../files/imagePolicies'
import { HtmlImagesService } from '../../files/stores'
import { services } from '../../services'

const outside = /^(https?|data):/i
/** What a style refers to; its fonts and further sheets are no pictures. */
const references =
  /(@import[^;]*;|@font-face\s*\{[^}]*\})|url\(\s*(?:"((?:[^"\\]|\\.)*)"|'((?:[^'\\]|\\.)*)'|([^"')\s]+))\s*\)/gi

/** Sets a picture aside when it comes from outside: the browser would fetch and decode whatever is there. */
export function setImage(image: HTMLImageElement, source: string) {
  if (!outside.test(source)) {
    image.src = source
    return
  }
  image.removeAttribute('src')
  image.dataset.source = source
}

export function setStyle(element: HTMLElement, css: string) {
  element.style.cssText = withPictures(css, new Map())
  if (picturesOf(css).length) element.dataset.style = css
}

/** Shows the pictures that were set aside, each once it has been checked; one that is refused never shows. */
export function showOutsideImages<N extends Node>(root: N): N {
  if (!(root instanceof Element || root instanceof DocumentFragment)) return root
  for (const image of root.querySelectorAll<HTMLImageElement>('img[data-source]')) {
    const { source = '' } = image.dataset
    delete image.dataset.source
    image.hidden = true
    watchChecked(source, (address) => {
      image.src = address
      image.hidden = false
    })
  }
  for (const element of root.querySelectorAll<HTMLElement>('[data-style]')) {
    const { style = '' } = element.dataset
    delete element.dataset.style
    showPictures(style, (css) => {
      element.style.cssText = css
    })
  }
  for (const sheet of root.querySelectorAll('style'))
    showPictures(sheet.textContent, (css) => {
      sheet.textContent = css
    })
  return root
}

function showPictures(css: string, write: (css: string) => void) {
  const checked = new Map<string, string>()
  const pictures = picturesOf(css)
  if (pictures.length) write(withPictures(css, checked))
  for (const address of pictures)
    watchChecked(address, (here) => {
      checked.set(address, here)
      write(withPictures(css, checked))
    })
}

const picturesOf = (css: string) =>
  [...css.matchAll(references)]
    .map(([, , double, single, bare]) => double ?? single ?? bare ?? '')
    .filter((address) => outside.test(address))

const withPictures = (css: string, checked: ReadonlyMap<string, string>) =>
  css.replace(references, (all, _, double?: string, single?: string, bare?: string) => {
    const address = double ?? single ?? bare ?? ''
    if (!outside.test(address)) return all
    return checked.has(address) ? `url("${checked.get(address)}")` : 'none'
  })

function watchChecked(source: string, show: (address: string) => void) {
  const stream = source.startsWith('data:')
    ? from(fetch(source)).pipe(
        switchMap((response) => response.blob()),
        switchMap((image) => guardImage(image, html)),
        switchMap(async () => source),
      )
    : services.get(HtmlImagesService).watchAddress(source)
  stream.subscribe({ next: show, error: () => undefined })
}
