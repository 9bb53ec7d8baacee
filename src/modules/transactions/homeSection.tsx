import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Card } from '../../core/ui/Card'
import { SectionHeading } from '../../core/ui/SectionHeading'
import { defineSection } from '../menu/homeSection'
import { HistoryRow } from './HistoryRow'
import { type HistoryItem, itemId } from './history'
import styles from './homeSection.module.css'
import { transactionsList } from './routes'
import { TransactionsHistoryService } from './transactionsHistoryService'

/** The last things that the member has bought, earned or spent. */
export const transactionsSection = defineSection<readonly HistoryItem[]>({
  watch: () => services.get(TransactionsHistoryService).watchHistory({ limit: 5 }),
  refresh: () => [services.get(TransactionsHistoryService).refreshAll()],
  body: ({ data: items }) =>
    items.length ? (
      <>
        <SectionHeading
          showAll={() => services.get(NavigationService).pushNamed(transactionsList)}
          showAllText="ext.transactions.home.see_all"
          name="see_all_transactions_button"
          showAllKey="home_transactions_widget_see_all_button"
        >
          {t('ext.transactions.home.title')}
        </SectionHeading>
        <Card className={styles.card}>
          {items.map((item, at) => (
            <HistoryRow key={itemId(item)} item={item} data-key={`home_transactions_item_ink_well_${at}`} />
          ))}
        </Card>
      </>
    ) : null,
})
