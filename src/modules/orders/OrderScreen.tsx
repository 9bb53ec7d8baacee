import { NoDataError } from '../../core/errors'
import { formatAddress } from '../../core/format/address'
import { formatCardNumber } from '../../core/format/cardNumber'
import { formatDateTime } from '../../core/format/dates'
import { formatPrice } from '../../core/format/price'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { Card } from '../../core/ui/Card'
import { LabelRow } from '../../core/ui/lists/LabelRow'
import { Icon } from '../../core/ui/pictures/Icon'
import { useAnnounced } from '../../core/ui/screens/announcements'
import { RecordScreenModel } from '../../core/ui/screens/recordScreenModel'
import { ScreenHead } from '../../core/ui/screens/ScreenHead'
import { FactsSkeleton } from '../../core/ui/screens/Skeletons'
import { defineScreen } from '../../core/ui/screens/screen'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import { waitBriefly } from '../../core/waitBriefly'
import { wholeAddress } from '../customer/DeliveryAddressCard'
import { payFor } from '../payments/pay'
import { TransactionGeneralSection } from '../transactions/details/TransactionGeneralSection'
import { transactionDetails } from '../transactions/routes'
import { TransactionsRepository } from '../transactions/transactionsRepository'
import cardStyles from './OrderCard.module.css'
import { OrderItemsCard } from './OrderItemsCard'
import styles from './OrderScreen.module.css'
import { OrderStatusLabel } from './OrderStatusLabel'
import type { Order } from './order'
import { orderIcon, orderTone } from './orderStatus'
import { OrdersRepository } from './ordersRepository'

const repository = () => services.get(OrdersRepository)

class OrderScreenModel extends RecordScreenModel<Order, number> {
  constructor({ orderId }: { orderId: number }) {
    super({
      type: 'Order',
      key: orderId,
      watch: (id) => repository().watchOrder(id),
      refresh: (id) => repository().refreshOrder(id),
    })
  }

  cancel() {
    return this.act(() => repository().cancelOrder(this.key))
  }

  pay() {
    return this.act(async () => {
      // The list doesn't know what is to be paid.
      const order = this.record!.detailsLoaded ? this.record! : await repository().freshOrder(this.key)
      const { transactionId = null, totalMoney, currencyCode } = order ?? {}
      if (transactionId === null || !totalMoney) throw new NoDataError('Nothing to pay')
      const due = { transactionId, orderId: this.key, moneyAmount: totalMoney, currency: currencyCode }
      const booking = await waitBriefly(services.get(TransactionsRepository).transaction.fresh(transactionId))
      // What he has tried didn't work: he chooses anew.
      await payFor({ ...due, transactionName: booking?.type || 'ORDER', method: null })
      await repository().rereadAfterPayment(this.key)
    })
  }
}

interface Props {
  model: OrderScreenModel
}

function OrderDetails({ model }: Props) {
  const order = model.record!
  useAnnounced(order.statusName)
  const { orderId, status, rewards, deliveryAddress, invoiceAddress, comment, transactionId } = order
  const texts = [
    ['delivery_address', deliveryAddress && formatAddress(deliveryAddress, wholeAddress)],
    ['invoice_address', invoiceAddress && formatAddress(invoiceAddress, wholeAddress)],
    ['comment', comment],
  ] as const
  return (
    <article className={styles.details}>
      <ScreenHead>
        <span className={cardStyles.icon} data-tone={orderTone(status)} data-key="order_details_screen_status_image">
          <Icon name={orderIcon(status)} size={32} />
        </span>
        <h2>{t('orders.details.id', { orderId })}</h2>
        <OrderStatusLabel order={order} />
      </ScreenHead>
      <div data-key="order_details_screen_general_widget">
        <TransactionGeneralSection title={t('orders.details.general.title')} facts={factsOf(order)} />
      </div>
      {rewards && rewards.length > 0 && <OrderItemsCard order={order} />}
      {texts.map(
        ([name, text]) =>
          text && (
            <Card key={name} data-key={`order_details_screen_${name}`}>
              <h2>{t(`orders.details.${name}`)}</h2>
              <p className={styles.text}>{text}</p>
            </Card>
          ),
      )}
      {transactionId !== null && (
        <Card className={styles.link}>
          <div {...tapsAbout('Transaction', transactionId)}>
            <LabelRow
              label={t('orders.details.transaction')}
              name="order_transaction_button"
              view="transaction_button"
              onClick={() => services.get(NavigationService).pushNamed(transactionDetails, { transactionId })}
            />
          </div>
        </Card>
      )}
    </article>
  )
}

const factsOf = ({ date, deliveryMethodName, identifierNo, paymentMethodName, ...order }: Order) => [
  { label: t('orders.details.general.date'), value: date && formatDateTime(date) },
  { label: t('orders.details.general.delivery_method'), value: deliveryMethodName },
  { label: t('orders.details.general.loyalty_card'), value: identifierNo && formatCardNumber(identifierNo) },
  { label: t('orders.details.general.payment_method'), value: paymentMethodName },
  {
    label: t('orders.details.general.price'),
    value:
      order.detailsLoaded &&
      formatPrice([{ points: order.totalPoints ?? 0 }, { money: order.totalMoney ?? 0, currency: order.currencyCode }]),
  },
]

const OrderAction = ({ model }: Props) =>
  model.record!.isUnpaid ? (
    <Button name="pay_button" disabled={model.actionInProgress} onClick={() => model.pay()}>
      {t('orders.details.actions.pay')}
    </Button>
  ) : model.record!.canCancel ? (
    <Button look="outlined" name="cancel_button" disabled={model.actionInProgress} onClick={() => model.cancel()}>
      {t('orders.details.actions.cancel')}
    </Button>
  ) : null

/** One order: what is in it, where it goes, how it stands. */
export const OrderScreen = defineScreen({
  model: (args: { orderId: number }) => new OrderScreenModel(args),
  title: 'orders.details.title',
  scrolled: ({ record }) => ({ subtitle: t('orders.details.id', { orderId: record!.orderId }) }),
  loading: () => <FactsSkeleton />,
  body: OrderDetails,
  panel: OrderAction,
})
