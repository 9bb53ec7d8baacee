import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { HtmlContentView } from '../../core/ui/html/HtmlContentView'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import { TapArea } from '../../core/ui/TapArea'
import styles from './FaqCard.module.css'
import type { CmsFaqItemDatabaseModel } from './faqs'
import { faqDetails } from './routes'

interface Props {
  item: CmsFaqItemDatabaseModel
  name: string
  /** What its taps are about, for analytics. */
  about: string
  'data-key'?: string
  /** Among what a search has found, each shows how it begins. */
  found?: boolean
  /** Here too the answer only begins. */
  short?: boolean
}

/** As plain data, so that a reload brings the page back. */
export const openFaqItem = (item: CmsFaqItemDatabaseModel) =>
  services.get(NavigationService).pushNamed(faqDetails, { item: { ...item } })

/** A question with its answer. A tap opens it alone; the answer's links stay links. */
export const FaqCard = ({ item, name, about, found, short = found, ...key }: Props) => (
  <article className={`${styles.item} ${found ? styles.found : ''}`}>
    <h3>
      <TapArea name={name} {...key} {...tapsAbout(about, item.itemId)} onClick={() => openFaqItem(item)}>
        {item.question}
      </TapArea>
    </h3>
    <HtmlContentView html={item.answer ?? ''} className={`${styles.answer} ${short ? styles.short : ''}`} />
  </article>
)
