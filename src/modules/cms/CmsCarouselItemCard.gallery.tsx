import { CmsCarouselItemCard } from './CmsCarouselItemCard'
import { CmsCarouselItemDatabaseModel } from './carousels'

const item = (values: object) => CmsCarouselItemDatabaseModel.fromJson(values)

export default {
  'In the editors’ colours': (
    <CmsCarouselItemCard
      item={item({
        header: { text: 'Doppelte Punkte im Januar', color: '#FFFFFF' },
        subHeader: { text: 'Auf jede Premium-Wäsche', color: 'rgba(255,255,255,0.9)' },
        image: { backgroundColor: '#0C479D' },
      })}
    />
  ),
  'In the app’s colours': (
    <CmsCarouselItemCard
      item={item({ header: { text: 'Freunde werben' }, subHeader: { text: '1.000 Punkte für euch beide' } })}
    />
  ),
}
