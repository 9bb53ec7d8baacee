import { type Module, page } from '../../core/module'
import { search } from '../../core/ui/lists/searchSource'
import { globalSearch } from './routes'

const screens = () => import('./screens')

export const searchModule: Module = {
  name: 'search',
  pages: [
    page(search, async () => (await screens()).SearchScreen),
    page(globalSearch, async () => (await screens()).GlobalSearchScreen),
  ],
}
