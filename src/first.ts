import { deviceDatabase, openEntry, readKeychain } from './core/device/browser/keychainEntries'
import { inShell } from './core/device/shell/inShell'
import { keptScreen, type ShownScreen, showLastScreen } from './core/ui/screens/showLastScreen'

// The page's first script: it stands in the page itself, so it runs before any file has come.

declare global {
  /** The large files that the app starts with. */
  const startFiles: readonly string[]
  var lastScreen: Promise<ShownScreen | undefined> | undefined
}

function kept() {
  try {
    return keptScreen()
  } catch {
    // A browser that may store nothing has kept nothing.
    return null
  }
}

const last = kept()
if (last && !inShell) {
  const entries = openDatabase().then(readKeychain)
  globalThis.lastScreen = showLastScreen(last, { get: async (name) => openEntry(await entries, name) })
}

for (const file of startFiles) {
  const link = document.createElement('link')
  const isStyle = file.endsWith('.css')
  // Beside home as it was last they are fetched, but not read yet: that would keep an old phone from showing it.
  link.rel = last || isStyle ? 'preload' : 'modulepreload'
  link.as = isStyle ? 'style' : 'script'
  link.crossOrigin = ''
  link.href = file
  document.head.append(link)
}

/** Once it is open, the app's own connection takes no time. */
function openDatabase() {
  return new Promise<IDBDatabase>((resolve, reject) => {
    const opening = indexedDB.open(deviceDatabase)
    // The browser has lost it: the app makes it anew.
    opening.onupgradeneeded = () => opening.transaction?.abort()
    opening.onerror = () => reject(opening.error)
    opening.onsuccess = () => {
      opening.result.onversionchange = () => opening.result.close()
      resolve(opening.result)
    }
  })
}
