import { distinctUntilChanged, map, of, switchMap } from 'rxjs'
import { DatabaseService } from '../database/database'
import { stringHash } from '../database/model'
import { path } from '../network/path'
import { itemResource } from '../network/resource'
import { services } from '../services'
import {
  CmsLanguagesConfigurationDatabaseModel,
  CmsThemeDatabaseModel,
  CmsTranslationsDatabaseModel,
  isoCodeOf,
} from './languages'

/** The editors' part in the app's own texts and looks. */
export class CmsLanguagesRepository {
  readonly languagesConfiguration = itemResource(CmsLanguagesConfigurationDatabaseModel, (_: void) => ({
    client: 'cms',
    path: '/languagesConfiguration',
  }))
  /** By the editors' code of the language, such as "de-DE". */
  readonly translations = itemResource(CmsTranslationsDatabaseModel, (isoCode: string) => ({
    client: 'cms',
    path: path`/languages/${isoCode}`,
  }))
  readonly theme = itemResource(CmsThemeDatabaseModel, (_: void) => ({ client: 'cms', path: '/styles' }))

  /** The stored texts for one of the app's languages; null while there are none. */
  watchTranslations(language: string) {
    const database = services.get(DatabaseService)
    return database.watchById(CmsLanguagesConfigurationDatabaseModel, 0).pipe(
      map((configuration) => isoCodeOf(configuration, language)),
      distinctUntilChanged(),
      switchMap((isoCode) =>
        isoCode ? database.watchById(CmsTranslationsDatabaseModel, stringHash(isoCode)) : of(null),
      ),
    )
  }
}
