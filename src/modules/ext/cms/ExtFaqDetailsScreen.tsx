import { HtmlContentView } from '../../../core/ui/html/HtmlContentView'
import { defineScreen } from '../../../core/ui/screens/screen'
import { VyrScreenModel } from '../../../core/ui/screens/screenModel'
import type { CmsFaqItemDatabaseModel } from '../../cms/faqs'
import styles from './ExtFaqDetailsScreen.module.css'

class ExtFaqDetailsScreenModel extends VyrScreenModel {
  constructor(readonly item: CmsFaqItemDatabaseModel) {
    super()
  }

  override get analyticsItem() {
    return { type: 'FAQ item', value: this.item.itemId }
  }
}

export const ExtFaqDetailsScreen = defineScreen({
  model: ({ item }: { item: CmsFaqItemDatabaseModel }) => new ExtFaqDetailsScreenModel(item),
  title: 'ext.cms.faq.title',
  public: true,
  kind: 'form',
  body: ({ model: { item } }) => (
    <article className={styles.page}>
      <h2>{item.question}</h2>
      <HtmlContentView html={item.answer ?? ''} />
    </article>
  ),
})
