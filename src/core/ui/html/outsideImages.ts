import { from, switchMap, tap } from 'rxjs'
import { logger } from '../../device/logger'
import { guardImage } from '../../files/checkImage'
import { html } from '../../files/imagePolicies'
import { HtmlImagesService } from '../../files/stores'
import { services } from '../../services'
import { addresses, readSheet } from './readStyle'

const log = logger('HtmlWidgetFactory')

/** Anything but a place within the app; with a backslash nobody can tell. */
const outside = /^\s*(\/\/|[a-z][a-z\d+.-]*:)|\\/i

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
  if (picturesOf([css]).length) element.dataset.style = css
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
    showPictures([{ style: element.style, css: style }], () => undefined)
  }
  for (const element of root.querySelectorAll('style')) {
    const { sheet, blocks } = readSheet(element.textContent)
    showPictures(blocks, () => {
      element.textContent = [...sheet.cssRules].map(({ cssText }) => cssText).join(' ')
    })
  }
  return root
}

interface Block {
  style: CSSStyleDeclaration
  /** What it says once all its pictures are there. */
  css: string
}

function showPictures(blocks: readonly Block[], written: () => void) {
  const checked = new Map<string, string>()
  const write = () => {
    for (const { style, css } of blocks) style.cssText = withPictures(css, checked)
    written()
  }
  write()
  for (const address of picturesOf(blocks.map(({ css }) => css)))
    watchChecked(address, (here) => {
      checked.set(address, here)
      write()
    })
}

const picturesOf = (css: readonly string[]) =>
  css
    .flatMap((one) => [...one.matchAll(addresses)].map(([, address]) => address ?? ''))
    .filter((one) => outside.test(one))

const withPictures = (css: string, checked: ReadonlyMap<string, string>) =>
  css.replace(addresses, (all, address?: string) => {
    if (address === undefined || !outside.test(address)) return all
    return checked.has(address) ? `url("${checked.get(address)}")` : 'none'
  })

function watchChecked(source: string, show: (address: string) => void) {
  const stream = source.startsWith('data:')
    ? from(fetch(source)).pipe(
        tap({ error: () => log.warning('HTML data image is not a valid data URI') }),
        switchMap((response) => response.blob()),
        switchMap((image) => guardImage(image, html)),
        switchMap(async () => source),
      )
    : services.get(HtmlImagesService).watchAddress(source.replace(/^\/\//, 'https://'))
  stream.subscribe({ next: show, error: () => undefined })
}
