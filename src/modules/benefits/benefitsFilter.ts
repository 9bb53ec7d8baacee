import type { ListFilter } from '../../core/ui/filters/listFilter'
import { sortSection } from '../../core/ui/filters/sortSection'

export const benefitsFilter = (): ListFilter => ({
  name: 'SubscriptionsFilter',
  sections: [
    sortSection('BenefitsSorts', 'benefits.list.filters.sorts.title', [
      { label: 'benefits.list.filters.sorts.selected', sort: [['helperSelected', 'desc']] },
      { label: 'benefits.list.filters.sorts.unselected', sort: [['helperSelected', 'asc']] },
      { label: 'benefits.list.filters.sorts.name_asc', sort: [['helperName', 'asc']] },
      { label: 'benefits.list.filters.sorts.name_desc', sort: [['helperName', 'desc']] },
    ]),
  ],
})
