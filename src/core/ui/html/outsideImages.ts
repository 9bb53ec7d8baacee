import type { Subscription } from 'rxjs'
import { from, switchMap } from 'rxjs'
import { guardImage } from '../../files/checkImage'
import { html } from '../../files/imagePolicies'
import { HtmlImagesService } from '../../files/stores'
import { services } from '../../services'

const outside = /^(https?|data):/i
const addresses = /url\("((?:https?|data):(?:[^"\\]|\\.)*)"\)/gi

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
  element.style.cssText = css.replace(addresses, 'none')
  if (css.search(addresses) >= 0) element.dataset.style = css
}

/** Shows the pictures that were set aside, each once it has been checked; one that is refused never shows. */
export function showOutsideImages<N extends Node>(root: N): N {
  if (!(root instanceof Element || root instanceof DocumentFragment)) return root
  for (const image of root.querySelectorAll<HTMLImageElement>('img[data-source]')) {
    const { source } = image.dataset
    delete image.dataset.source
    image.hidden = true
    watchChecked(source!, (address) => {
      image.src = address
      image.hidden = false
    })
  }
  for (const element of root.querySelectorAll<HTMLElement>('[data-style]')) {
    const { style = '' } = element.dataset
    delete element.dataset.style
    const checked = new Map<string, string>()
    for (const [, address] of style.matchAll(addresses))
      watchChecked(address!, (here) => {
        checked.set(address!, here)
        const css = style.replace(addresses, (_, one) => (checked.has(one) ? `url("${checked.get(one)}")` : 'none'))
        element.style.cssText = css
      })
  }
  return root
}

function watchChecked(source: string, show: (address: string) => void): Subscription {
  const stream = source.startsWith('http')
    ? services.get(HtmlImagesService).watchAddress(source)
    : from(fetch(source)).pipe(
        switchMap((response) => response.blob()),
        switchMap((image) => guardImage(image, html)),
        switchMap(async () => source),
      )
  return stream.subscribe({ next: show, error: () => undefined })
}
