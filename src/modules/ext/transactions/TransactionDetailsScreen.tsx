import { formatPrice } from '../../../core/format/price'
import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Card } from '../../../core/ui/Card'
import { Icon } from '../../../core/ui/pictures/Icon'
import { TapArea } from '../../../core/ui/TapArea'
import { extRefuelingReceipt } from '../../refueling/routes'
import { generalFacts } from '../../transactions/details/generalFacts'
import styles from '../../transactions/details/TransactionDetails.module.css'
import { TransactionGeneralSection } from '../../transactions/details/TransactionGeneralSection'
import { TransactionProductsSection } from '../../transactions/details/TransactionProductsSection'
import { transactionDetailsScreen } from '../../transactions/details/transactionDetailsScreen'
import { productsOf, rulePointsOf } from '../../transactions/details/transactionFacts'
import { discountOf, type HistoryItem } from '../../transactions/history'

const shown = [
  'date',
  'used_coupons',
  'received_coupons',
  'redeemed_points',
  'discount_points',
  'total',
  'price',
  'discount',
  'gained_points',
  'status',
  'loyalty_card',
] as const

function factsOf(item: HistoryItem) {
  const facts = generalFacts(item)
  const rules = item.transaction?.triggeredRules?.filter((rule) => rulePointsOf(rule) > 0) ?? []
  const parts = rules.map(
    (rule) => [rule.ruleShortName ?? rule.name ?? '', formatPrice([{ points: rulePointsOf(rule) }])] as const,
  )
  return (
    shown
      // Without a discount the total has said it.
      .filter((name) => name !== 'price' || discountOf(item))
      .map((name) => ({
        label: t(`ext.transactions.details.general.${name}`),
        value: facts[name],
        parts: name === 'gained_points' ? parts : [],
      }))
  )
}

const TransactionReceiptAction = ({ transactionId }: { transactionId: number }) => (
  <Card className={styles.action}>
    <TapArea
      name="receipt_button"
      data-key="transaction_details_action_item_widget_tap_gesture"
      onClick={() => services.get(NavigationService).pushNamed(extRefuelingReceipt, { transactionId })}
    >
      {t('ext.transactions.details.receipt.download')}
      <Icon name="core/download_icon" />
    </TapArea>
  </Card>
)

export const TransactionDetailsScreen = transactionDetailsScreen({
  title: 'ext.transactions.details.title',
  keyedBar: true,
  products: ({ item }) => (
    <TransactionProductsSection item={item} products={productsOf(item)} texts="ext.transactions" />
  ),
  general: ({ item }) => (
    <>
      {item.refueling?.status === 'FINISHED' && (
        <TransactionReceiptAction transactionId={item.refueling.transactionId} />
      )}
      <TransactionGeneralSection title={t('ext.transactions.details.general.title')} facts={factsOf(item)} />
    </>
  ),
})
