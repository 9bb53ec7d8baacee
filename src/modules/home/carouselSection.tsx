import { type Observable, of } from 'rxjs'
import { LauncherService } from '../../core/device/launcher'
import { services } from '../../core/services'
import { Carousel } from '../../core/ui/lists/Carousel'
import { CmsCarouselItemCard } from '../cms/CmsCarouselItemCard'
import { type CmsCarouselDatabaseModel, CmsCarouselsRepository } from '../cms/carousels'
import { inOrder } from '../cms/navigations'
import { defineSection } from '../menu/homeSection'

const opening = (link: string | null) => (link ? () => services.get(LauncherService).launchUrl(link) : undefined)

/** What the editors want members to see first, a page each. */
export const carouselSection = defineSection<CmsCarouselDatabaseModel | null>({
  watch(item): Observable<CmsCarouselDatabaseModel | null> {
    const alias = item?.property('alias')
    return alias ? services.get(CmsCarouselsRepository).watchCarousel(alias) : of(null)
  },
  refresh(item) {
    const alias = item?.property('alias')
    return alias ? [services.get(CmsCarouselsRepository).refreshCarousel(alias)] : []
  },
  body({ data: carousel, item }) {
    const pages = inOrder(carousel?.items ?? [])
    return pages.length ? (
      <Carousel
        label={item?.name ?? carousel?.name ?? ''}
        items={pages}
        id={(page) => pages.indexOf(page)}
        share={1}
        dots
      >
        {(page) => <CmsCarouselItemCard item={page} onClick={opening(page.buttonUrl)} />}
      </Carousel>
    ) : null
  },
})
