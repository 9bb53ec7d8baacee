import { combine, type DatabaseQuery } from '../../database/query'
import { NavigationService } from '../../navigation/navigationService'
import type { Route } from '../../navigation/route'
import { services } from '../../services'
import { t } from '../../translations/texts'
import { IconButton } from '../IconButton'
import { activeCount, filter as filterPage, type ListFilter, type ListFilterSection } from './listFilter'

interface Props {
  filter: ListFilter
  /** The member wants to see the list so. */
  apply: (filter: ListFilter) => void
  page?: Route<{ filter: ListFilter }, readonly ListFilterSection[]>
  /** What of the list this page shows anyway: only that is counted. */
  within?: DatabaseQuery
}

/** In a list's bar: lets the member narrow and sort the list. */
export function FilterButton({ filter, apply, page = filterPage, within }: Props) {
  const open = async () => {
    const counted = { ...filter, baseQuery: combine(filter.baseQuery, within) }
    const sections = await services.get(NavigationService).pushForResult(page, { filter: counted })
    if (sections) apply({ ...filter, sections })
  }
  return (
    <IconButton
      icon="core/filter_icon"
      name="filter_button"
      label={t('core.filters.title')}
      badge={activeCount(filter)}
      onClick={open}
    />
  )
}
