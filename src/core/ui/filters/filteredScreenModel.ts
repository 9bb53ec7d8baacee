import { FreshScreenModel } from '../screens/screenModel'
import type { ListFilter } from './listFilter'

/** Shows a list that the member narrows and sorts: `load` watches what `filter` lets through. */
export abstract class FilteredScreenModel extends FreshScreenModel {
  /** Nothing where a list is too short for one. */
  abstract filter: ListFilter | undefined

  apply(filter: ListFilter) {
    this.filter = filter
    this.reload({ quietly: true })
  }
}
