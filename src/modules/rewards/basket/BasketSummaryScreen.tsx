import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import { ChooseCard } from '../../../core/ui/ChooseCard'
import type { Field } from '../../../core/ui/fields/field'
import { useField } from '../../../core/ui/fields/useField'
import { ItemList } from '../../../core/ui/lists/ItemList'
import { commentsPicker } from '../../../core/ui/pickers/sheets'
import { FactsSkeleton } from '../../../core/ui/screens/Skeletons'
import { defineScreen } from '../../../core/ui/screens/screen'
import { CouponsChooseCard } from '../../coupons/CouponsChooseCard'
import { DeliveryAddressCard } from '../../customer/DeliveryAddressCard'
import { PaymentMethodSelectorCard } from '../../payments/PaymentMethodSelectorCard'
import { BasketLineCard } from './BasketLineCard'
import { BasketPanel } from './BasketPanel'
import { EmptyBasket } from './BasketScreen'
import styles from './BasketSummaryScreen.module.css'
import { lineKey } from './basket'
import { BasketSummaryScreenModel } from './basketSummaryModel'

interface Props {
  model: BasketSummaryScreenModel
}

const Summary = ({ model }: Props) => (
  <div className={styles.page}>
    <ItemList items={model.lines} id={({ item }) => lineKey(item)} gap={12} rowHeight={120}>
      {(line) => (
        <BasketLineCard line={line}>
          <span className={styles.quantity}>
            {t('rewards.basket_summary.quantity')} <strong>{line.item.quantity}</strong>
          </span>
        </BasketLineCard>
      )}
    </ItemList>
    {model.needsDeliveryAddress && (
      <DeliveryAddressCard
        field={model.deliveryAddress}
        title={t('rewards.basket_summary.delivery_address.title')}
        addLabel={t('rewards.basket_summary.delivery_address.add')}
      />
    )}
    <CouponsChooseCard field={model.coupons} name="coupons_button" />
    {model.needsPayment && <PaymentMethodSelectorCard choice={model.payment} name="payment_button" />}
    <CommentCard field={model.comment} />
  </div>
)

function CommentCard({ field }: { field: Field<string | null> }) {
  useField(field)
  const title = t('rewards.basket_summary.additional_info.title')
  const change = async () => {
    const args = { title, initialText: field.value ?? undefined }
    const comment = await services.get(NavigationService).showSheet(commentsPicker, args)
    if (comment !== undefined) field.value = comment
  }
  return (
    <ChooseCard
      title={title}
      addLabel={t('rewards.basket_summary.additional_info.add')}
      choose={change}
      name="additional_info_button"
    >
      {field.value && <p className={styles.comment}>{field.value}</p>}
    </ChooseCard>
  )
}

const OrderButton = ({ model }: Props) => (
  <BasketPanel model={model} of="basket_summary">
    <Button
      name="order_button"
      view="pay_button"
      busy={model.isChecking}
      incomplete={!model.isComplete}
      onClick={() => model.order()}
    >
      {t('rewards.basket_summary.send')}
    </Button>
  </BasketPanel>
)

export const BasketSummaryScreen = defineScreen({
  model: () => new BasketSummaryScreenModel(),
  title: 'rewards.basket_summary.title',
  loading: () => <FactsSkeleton />,
  body: ({ model }) => (model.lines.length ? <Summary model={model} /> : <EmptyBasket />),
  panel: OrderButton,
})
