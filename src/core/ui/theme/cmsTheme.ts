import { catchError, defer, EMPTY, switchMap } from 'rxjs'
import { CmsConfiguration } from '../../configuration'
import { CmsThemeDatabaseModel } from '../../content/languages'
import { CmsLanguagesRepository } from '../../content/languagesRepository'
import { DatabaseService } from '../../database/database'
import { logger } from '../../device/logger'
import { services } from '../../services'
import type { ThemeItem } from './themeOverrides'
import { colourBar, showCmsTheme, showStoredTheme, storeTheme } from './themeStyle'

const log = logger('VyrTheme')

/** Follows the editors' theme. */
export function watchCmsTheme() {
  if (!services.get(CmsConfiguration).themeEnabled) return
  showStoredTheme()
  matchMedia('(prefers-color-scheme: dark)').addEventListener('change', colourBar)
  const show = (css: string) => {
    showCmsTheme(css)
    storeTheme(css)
    log.fine(css ? 'Loaded CMS theme' : 'Loaded default theme')
  }
  services
    .get(DatabaseService)
    .watchById(CmsThemeDatabaseModel, 0)
    .pipe(
      // Without a network, what writes it may not come: then the last one stays.
      switchMap((theme) => defer(() => cssOf(theme?.items ?? [])).pipe(catchError(() => EMPTY))),
    )
    .subscribe({
      next: show,
      error: (error) => {
        log.severe('Watch CMS theme error', error)
        show('')
      },
    })
}

const cssOf = async (items: readonly ThemeItem[]) =>
  items.length ? (await import('./themeOverrides')).overridesCss(items) : ''

export function refreshCmsTheme() {
  if (!services.get(CmsConfiguration).themeEnabled) return
  services
    .get(CmsLanguagesRepository)
    .theme.refreshIfOld()
    .catch((error) => log.warning(`No news of the CMS theme: ${error}`))
}
