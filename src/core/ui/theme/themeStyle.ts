const entry = 'cmsTheme'

/** Puts the editors' theme over the built-in one; without any, the built-in one holds again. */
export function showCmsTheme(css: string) {
  if (putTheme(css)) colourBar()
}

/** For the page's first script, which runs before the built-in theme has come: the bar's colour follows. */
export function putTheme(css: string) {
  const style = document.getElementById(entry) ?? document.createElement('style')
  if (style.textContent === css) return false
  style.id = entry
  style.textContent = css
  document.head.append(style)
  return true
}

export const shownTheme = () => document.getElementById(entry)?.textContent ?? ''

/** The last one is there from the first moment, so that no colour jumps. */
export const showStoredTheme = () => showCmsTheme(localStorage.getItem(entry) ?? '')

export const storeTheme = (css: string) => localStorage.setItem(entry, css)

/** The browser's bar has the colour of the app's own. */
export function colourBar() {
  const colour = getComputedStyle(document.documentElement).getPropertyValue('--background')
  for (const bar of document.querySelectorAll<HTMLMetaElement>('meta[name=theme-color]'))
    if (matchMedia(bar.media).matches) bar.content = colour
}
