import { activeNowQuery, advertisedFirst, combine, type DatabaseQuery } from '../../core/database/query'
import { partnerOptions } from '../../core/reference/filterOptions'
import { services } from '../../core/services'
import type { ListFilter } from '../../core/ui/filters/listFilter'
import { optionsSection } from '../../core/ui/filters/optionsSection'
import { sortSection } from '../../core/ui/filters/sortSection'
import { OffersRepository } from './offersRepository'

export const offersFilter = (baseQuery?: DatabaseQuery): ListFilter => ({
  name: 'OffersFilter',
  baseQuery,
  sections: [
    sortSection('OffersSorts', 'offers.list.filters.sorts.title', [
      { label: 'offers.list.filters.sorts.defaults', sort: advertisedFirst },
      { label: 'offers.list.filters.sorts.name_asc', sort: [['name', 'asc']] },
      { label: 'offers.list.filters.sorts.name_desc', sort: [['name', 'desc']] },
    ]),
    optionsSection({
      name: 'OffersPartnerFilter',
      title: 'offers.list.filters.partner.title',
      property: 'partner',
      options() {
        const running = services.get(OffersRepository).watchOffers(combine(baseQuery, activeNowQuery()))
        return partnerOptions(running, ({ partner }) => partner)
      },
    }),
  ],
  count: (query) => services.get(OffersRepository).countOffers(query),
})
