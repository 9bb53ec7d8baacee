import { readDevice } from './core/device/browser/deviceDatabase'
import { type KeychainEntries, openEntry, readKeychain } from './core/device/browser/keychainEntries'
import { inShell } from './core/device/shell/inShell'
import { startAgain } from './core/startAgain'
import { type ShownScreen, showLastScreen } from './core/ui/screens/showLastScreen'

// The page's first script: it stands in the page itself, so it runs before any file has come.

declare global {
  /** The large files that the app starts with. */
  const startFiles: readonly string[]
  var lastScreen: Promise<ShownScreen | undefined> | undefined
}

const isNeeded = (file: EventTarget | null) =>
  file instanceof Element && file.matches('script[type=module], link[rel=stylesheet]')
// What a screen fetches later is that screen's matter.
addEventListener('error', ({ target }) => isNeeded(target) && document.getElementById('splash') && startAgain(), true)

let entries: Promise<KeychainEntries> | undefined
if (!inShell)
  globalThis.lastScreen = showLastScreen({
    async get(name) {
      entries ??= readDevice(readKeychain, { entries: new Map() })
      return openEntry(await entries, name)
    },
  })

// Behind home as it was last: a phone has enough to do with that.
Promise.resolve(globalThis.lastScreen).then(() => {
  for (const file of startFiles) {
    const link = document.createElement('link')
    const isStyle = file.endsWith('.css')
    link.rel = isStyle ? 'preload' : 'modulepreload'
    if (isStyle) link.as = 'style'
    link.crossOrigin = ''
    link.href = file
    document.head.append(link)
  }
})
