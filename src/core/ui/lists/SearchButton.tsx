import { NavigationService } from '../../navigation/navigationService'
import { services } from '../../services'
import { t } from '../../translations/texts'
import { IconButton } from '../IconButton'
import { type SearchSource, search } from './searchSource'

/** In a list's bar: opens the search in it. */
export const SearchButton = ({ source, view }: { source: SearchSource; view?: string }) => (
  <IconButton
    icon="core/search_icon"
    name="search_button"
    view={view}
    label={t('core.common.search')}
    onClick={() => services.get(NavigationService).pushNamed(search, { source })}
  />
)
