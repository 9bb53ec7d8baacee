import { services } from '../../../core/services'
import { ExpandablePanel } from '../../../core/ui/ExpandablePanel'
import { prepareHtml } from '../../../core/ui/html/HtmlContentView'
import { SearchButton } from '../../../core/ui/lists/SearchButton'
import { ListSkeleton } from '../../../core/ui/screens/Skeletons'
import { defineScreen } from '../../../core/ui/screens/screen'
import { VyrScreenModel } from '../../../core/ui/screens/screenModel'
import { tapsAbout } from '../../../core/ui/screens/tapsAbout'
import { FaqCard } from '../../cms/FaqCard'
import { faqSearch } from '../../cms/faqSearch'
import { type CmsFaqCategoryDatabaseModel, CmsFaqsRepository } from '../../cms/faqs'
import styles from './ExtFaqScreen.module.css'

class ExtFaqScreenModel extends VyrScreenModel {
  categories: readonly CmsFaqCategoryDatabaseModel[] = []
  readonly search
  readonly #alias: string

  constructor({ alias }: { alias: string }) {
    super()
    this.#alias = alias
    this.search = faqSearch(alias)
  }

  override load() {
    prepareHtml().catch(() => undefined)
    this.watch(services.get(CmsFaqsRepository).watchCategories(this.#alias), (categories) => {
      this.categories = categories
    })
  }

  override refresh() {
    return services.get(CmsFaqsRepository).refreshCategories(this.#alias)
  }
}

const Faq = ({ model }: { model: ExtFaqScreenModel }) => (
  <div className={styles.categories}>
    {model.categories.map(({ categoryId, name, items }) => (
      <div key={categoryId} {...tapsAbout('FAQ Category', categoryId)}>
        <ExpandablePanel title={name ?? ''} name="faq_expand_button">
          <div className={styles.items}>
            {items?.map((item) => (
              <FaqCard
                key={item.itemId}
                item={item}
                name="faq_item_tap"
                data-key="faq_item_tap_gesture"
                about="FAQ item"
              />
            ))}
          </div>
        </ExpandablePanel>
      </div>
    ))}
  </div>
)

export const ExtFaqScreen = defineScreen({
  model: (args: { alias: string }) => new ExtFaqScreenModel(args),
  title: 'ext.cms.faq.title',
  public: true,
  actions: ({ model }) => !model.busy && !model.error && <SearchButton source={model.search} view="search_action" />,
  empty: ({ categories }) => !categories.length && { text: 'ext.cms.faq.empty', picture: 'cms/faq_empty_large' },
  loading: () => <ListSkeleton rows={5} picture={false} />,
  body: Faq,
})
