/** The database with the browser's preferences and keychain. */
export const deviceDatabase = 'vyr_device'
/** Where home as it was last lies in localStorage. */
export const lastScreenEntry = 'LastScreen'

/**
 * The page's first script. It stands in the page itself and can use nothing around it, as no file has come yet. `files` are
 * the large ones that the app starts with. Where home as it was last waits for the keychain alone, they are fetched, but not
 * read yet: that would keep an old phone from showing it.
 */
export function ahead(files: readonly string[], database: string, lastScreen: string) {
  let last: string | null = null
  try {
    last = location.pathname === '/' ? localStorage.getItem(lastScreen) : null
  } catch {
    // A browser that may store nothing has kept nothing.
  }
  for (const file of files) {
    const link = document.createElement('link')
    const isStyle = file.endsWith('.css')
    link.rel = last || isStyle ? 'preload' : 'modulepreload'
    link.as = isStyle ? 'style' : 'script'
    link.crossOrigin = ''
    link.href = file
    document.head.append(link)
  }
  if (!last) return
  // Once it is open, the app's own connection takes no time.
  const opening = indexedDB.open(database)
  // The browser has lost it: the app makes it anew.
  opening.onupgradeneeded = () => opening.transaction?.abort()
  opening.onsuccess = () => {
    opening.result.onversionchange = () => opening.result.close()
  }
}
