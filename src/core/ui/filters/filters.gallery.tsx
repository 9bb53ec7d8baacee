import { useState } from 'react'
import { of } from 'rxjs'
import type { Examples } from '../../../gallery/examples'
import { dateSection } from './dateSection'
import type { ListFilterSection } from './listFilter'
import { optionsSection } from './optionsSection'
import { sortSection } from './sortSection'

const partners = ['Ruvo Tankstellen', 'Landkost Bistro'].map((label) => ({ value: label, label, selected: false }))
const sections = {
  Order: sortSection('GallerySorts', 'core.filters.sorts.title', [
    { label: 'core.filters.sorts.date_desc', sort: [['date', 'desc']] },
    { label: 'core.filters.sorts.name_asc', sort: [['name', 'asc']] },
  ]),
  Period: dateSection('GalleryDates', 'transactions.list.filters.date.title'),
  Options: optionsSection({
    name: 'GalleryPartners',
    title: 'transactions.list.filters.partner.title',
    property: 'partner',
    options: () => of(partners),
  }),
}

function Section({ initially }: { initially: ListFilterSection }) {
  const [section, change] = useState(initially)
  return section.view(change)
}

export default Object.fromEntries(
  Object.entries(sections).map(([name, section]) => [name, <Section key={name} initially={section} />]),
) satisfies Examples
