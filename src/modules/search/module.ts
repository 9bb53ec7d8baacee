import { type Module, page } from '../../core/module'
import { search } from '../../core/ui/lists/searchSource'
import { globalSearch } from '../home/routes'

export const searchModule: Module = {
  name: 'search',
  pages: [
    page(search, async () => (await import('./SearchScreen')).SearchScreen),
    page(globalSearch, async () => (await import('./GlobalSearchScreen')).GlobalSearchScreen),
  ],
}
