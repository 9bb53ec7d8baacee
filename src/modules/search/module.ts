import { type Module, page } from '../../core/module'
import { search } from '../../core/ui/lists/searchSource'

export const searchModule: Module = {
  name: 'search',
  pages: [page(search, async () => (await import('./SearchScreen')).SearchScreen)],
}
