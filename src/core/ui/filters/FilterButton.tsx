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
}

/** In a list's bar: lets the member narrow and sort the list. */
export function FilterButton({ filter, apply, page = filterPage }: Props) {
  const open = async () => {
    const sections = await services.get(NavigationService).pushForResult(page, { filter })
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
