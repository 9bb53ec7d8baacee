import { type Module, page } from '../../module'
import { filter } from './listFilter'

export const filtersModule: Module = {
  name: 'filters',
  pages: [page(filter, async () => (await import('./FilterScreen')).FilterScreen)],
}
