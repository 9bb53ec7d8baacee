import { services } from '../../core/services'
import { ExpandablePanel } from '../../core/ui/ExpandablePanel'
import { prepareHtml } from '../../core/ui/html/HtmlContentView'
import { SearchButton } from '../../core/ui/lists/SearchButton'
import { PageBody } from '../../core/ui/screens/PageBody'
import { ListSkeleton } from '../../core/ui/screens/Skeletons'
import { defineScreen } from '../../core/ui/screens/screen'
import { FreshScreenModel } from '../../core/ui/screens/screenModel'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import { FaqCard } from './FaqCard'
import styles from './faqScreen.module.css'
import { faqSearch } from './faqSearch'
import { type CmsFaqCategoryDatabaseModel, CmsFaqsRepository } from './faqs'

interface Edition {
  texts: 'cms.faq' | 'ext.cms.faq'
  searchView: string
  /** What taps on a category are about, for analytics. */
  category: string
  listKey?: string
  itemKey?: string
  /** Each answer shows how it begins. */
  short?: boolean
}

class FaqScreenModel extends FreshScreenModel {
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

const Faq = ({ model, edition }: { model: FaqScreenModel; edition: Edition }) => (
  <PageBody data-key={edition.listKey}>
    {model.categories.map(({ categoryId, name, items }) => (
      <div key={categoryId} {...tapsAbout(edition.category, categoryId)}>
        <ExpandablePanel title={name ?? ''} name="faq_expand_button">
          <div className={styles.items}>
            {items?.map((item) => (
              <FaqCard
                key={item.itemId}
                item={item}
                name="faq_item_tap"
                data-key={edition.itemKey}
                about="FAQ item"
                short={edition.short}
              />
            ))}
          </div>
        </ExpandablePanel>
      </div>
    ))}
  </PageBody>
)

/** The editors' questions and answers, by what they are about. */
export const faqScreen = (edition: Edition) =>
  defineScreen({
    model: (args: { alias: string }) => new FaqScreenModel(args),
    title: `${edition.texts}.title`,
    public: true,
    actions: ({ model }) =>
      !model.busy && !model.error && <SearchButton source={model.search} view={edition.searchView} />,
    empty: ({ categories }) => !categories.length && { text: `${edition.texts}.empty`, picture: 'cms/faq_empty_large' },
    loading: () => <ListSkeleton rows={5} picture={false} />,
    body: ({ model }) => <Faq model={model} edition={edition} />,
  })
