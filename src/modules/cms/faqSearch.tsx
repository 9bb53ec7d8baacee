import { map } from 'rxjs'
import { services } from '../../core/services'
import { fits, type SearchSource } from '../../core/ui/lists/searchSource'
import { FaqCard, openFaqItem } from './FaqCard'
import { type CmsFaqItemDatabaseModel, CmsFaqsRepository } from './faqs'

/** Finds questions by their words and those of their answers. */
export const faqSearch = (alias: string): SearchSource<CmsFaqItemDatabaseModel> => ({
  key: 'FaqSearch',
  title: 'cms.faq.search.title',
  search: (text) =>
    services
      .get(CmsFaqsRepository)
      .watchCategories(alias)
      .pipe(
        map((categories) =>
          categories.flatMap(({ items }) =>
            (items ?? []).filter(fits(text)).toSorted((a, b) => (a.order ?? -1) - (b.order ?? -1)),
          ),
        ),
      ),
  refresh: () =>
    services
      .get(CmsFaqsRepository)
      .refreshCategories(alias)
      .catch(() => undefined),
  id: ({ itemId }) => itemId,
  label: ({ question }) => question ?? '',
  open: openFaqItem,
  card: (item) => <FaqCard item={item} name="faq_search_button" about="FAQ item search " found />,
})
