import { HtmlContentView } from '../../core/ui/html/HtmlContentView'
import { defineScreen } from '../../core/ui/screens/screen'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import styles from './faqDetailsScreen.module.css'
import type { CmsFaqItemDatabaseModel } from './faqs'

class FaqDetailsScreenModel extends VyrScreenModel {
  constructor(readonly item: CmsFaqItemDatabaseModel) {
    super()
  }

  override get analyticsItem() {
    return { type: 'FAQ item', value: this.item.itemId }
  }
}

export const faqDetailsScreen = ({ title }: { title: 'cms.faq.title' | 'ext.cms.faq.title' }) =>
  defineScreen({
    model: ({ item }: { item: CmsFaqItemDatabaseModel }) => new FaqDetailsScreenModel(item),
    title,
    public: true,
    kind: 'form',
    body: ({ model: { item } }) => (
      <article className={styles.page}>
        <h2 data-key="faq_details_screen_question_text">{item.question}</h2>
        <div data-key="faq_details_screen_answer_widget">
          <HtmlContentView html={item.answer ?? ''} />
        </div>
      </article>
    ),
  })
