import { map, of } from 'rxjs'
import { CmsConfiguration } from '../../core/configuration'
import { TagsRepository } from '../../core/reference/tags'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { t } from '../../core/translations/texts'
import { CmsNavigationsRepository } from '../cms/navigations'
import { defineSearchScreen } from './defineSearchScreen'
import { SearchResultStrip } from './SearchResultStrip'
import { listKinds } from './searchKinds'

/** Searches all that the programme has, kind by kind. */
export const GlobalSearchScreen = defineSearchScreen(() => ({
  key: 'GlobalSearch',
  title: t('core.global_search.title'),
  words: 'core.global_search',
  emptyKey: 'empty_widget',
  kinds() {
    const { navigationsEnabled, globalSearchAlias } = services.get(CmsConfiguration)
    const navigation =
      navigationsEnabled && globalSearchAlias
        ? services.get(CmsNavigationsRepository).watchNavigation(globalSearchAlias)
        : of(null)
    return navigation.pipe(map((chosen) => listKinds(chosen, services.get(VyrAuthorizationService).isAuthorized)))
  },
  tags: () => services.get(TagsRepository).tags.watch(),
  things: (kind, items) => <SearchResultStrip kind={kind} items={items} />,
}))
