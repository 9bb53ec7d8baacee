import { CmsConfiguration } from '../configuration'
import { CmsThemeDatabaseModel } from '../content/languages'
import { CmsLanguagesRepository } from '../content/languagesRepository'
import { DatabaseService } from '../database/database'
import { logger } from '../device/logger'
import { services } from '../services'

const log = logger('VyrTheme')
const entry = 'cmsTheme'

/** Puts the editors' theme over the built-in one; without any, the built-in one holds again. */
export function showCmsTheme(css: string) {
  const style = document.getElementById(entry) ?? document.createElement('style')
  if (style.textContent === css) return
  style.id = entry
  style.textContent = css
  document.head.append(style)
  colourBar()
}

/** The browser's bar has the colour of the app's own. */
function colourBar() {
  const colour = getComputedStyle(document.documentElement).getPropertyValue('--background')
  for (const bar of document.querySelectorAll<HTMLMetaElement>('meta[name=theme-color]'))
    if (matchMedia(bar.media).matches) bar.content = colour
}

/** Follows the editors' theme. The last one is there from the first moment, so that no colour jumps. */
export function watchCmsTheme() {
  if (!services.get(CmsConfiguration).themeEnabled) return
  showCmsTheme(localStorage.getItem(entry) ?? '')
  matchMedia('(prefers-color-scheme: dark)').addEventListener('change', colourBar)
  const show = (css: string) => {
    showCmsTheme(css)
    localStorage.setItem(entry, css)
  }
  services
    .get(DatabaseService)
    .watchById(CmsThemeDatabaseModel, 0)
    .subscribe({
      next: async (theme) => {
        const items = theme?.items ?? []
        show(items.length ? (await import('./themeOverrides')).overridesCss(items) : '')
      },
      error: (error) => {
        log.severe('Watch CMS theme error', error)
        show('')
      },
    })
}

export function refreshCmsTheme() {
  if (!services.get(CmsConfiguration).themeEnabled) return
  services
    .get(CmsLanguagesRepository)
    .theme.refreshIfOld()
    .catch((error) => log.warning(`No news of the CMS theme: ${error}`))
}
