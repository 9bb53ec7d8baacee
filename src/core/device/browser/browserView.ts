import { defer, EMPTY, fromEvent, map, merge, of } from 'rxjs'
import { channel, mark } from '../returnsLink'

let view: Window | null = null

/** In a browser, the "in-app browser" is a window of its own, which knows nothing of the one that opened it. */
export const browserView = {
  open(url: string) {
    view?.close()
    view = window.open('about:blank')
    if (!view) return false
    // The window keeps this mark of ours while it shows other sites, and has it again when it is sent back to us.
    view.sessionStorage.setItem(mark, '1')
    view.opener = null
    view.location.replace(url)
    return true
  },

  close() {
    view?.close()
    view = null
  },

  links: merge(
    defer(() => {
      const link = location.href
      if (location.pathname === '/') return EMPTY
      // Once: reloaded, the app would open it again, with a code that is used up.
      history.replaceState(history.state, '', '/')
      return of(link)
    }),
    fromEvent<MessageEvent<string>>(channel, 'message').pipe(map(({ data }) => data)),
  ),
}
