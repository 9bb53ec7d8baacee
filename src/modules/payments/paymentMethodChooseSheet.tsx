import { map } from 'rxjs'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { PickerSkeleton } from '../../core/ui/pickers/PickerSkeleton'
import { type Picker, type PickerArguments, pickerSheet } from '../../core/ui/pickers/pickerSheet'
import { StateView } from '../../core/ui/screens/StateView'
import { byUse, expiryOf, isExpired, isWallet } from './describePaymentMethod'
import { PaymentMethodLabel } from './PaymentMethodLabel'
import styles from './PaymentMethodLabel.module.css'
import type { PaymentMethod } from './paymentMethod'
import { PaymentsRepository } from './paymentsRepository'
import { paymentMerchantChoose } from './routes'

const repository = () => services.get(PaymentsRepository)
const add = () => services.get(NavigationService).showSheet(paymentMerchantChoose)

function Expiry({ method }: { method: PaymentMethod }) {
  const expiry = expiryOf(method)
  if (!expiry) return null
  return isExpired(method) ? (
    <span>
      <span className={styles.alert}>{t('ext.payments.methods.list.expired')}</span>
      {expiry}
    </span>
  ) : (
    <span>
      {t('ext.payments.methods.list.expiring')}
      {expiry}
    </span>
  )
}

export const paymentMethodPicker: Picker<PaymentMethod, PickerArguments, PaymentMethod> = {
  title: () => t('ext.payments.methods.choose.title'),
  id: ({ methodId }) => methodId,
  label: (method) => (
    <PaymentMethodLabel method={method}>
      {isWallet(method) ? <span>{t('payments.methods.list.connected')}</span> : <Expiry method={method} />}
    </PaymentMethodLabel>
  ),
  items: () =>
    repository()
      .watchMethods()
      .pipe(map((methods) => methods.toSorted(byUse))),
  refresh: () => repository().refreshMethods(),
  confirm: { mark: () => 'radio', answer: ([method]) => method! },
  head: () => (
    <div className={styles.head}>
      <h3>{t('ext.payments.methods.choose.add_title')}</h3>
      <Button look="text" name="add_button" onClick={add}>
        {t('ext.payments.methods.choose.add')}
      </Button>
    </div>
  ),
  loading: () => <PickerSkeleton picture={[50, 32]} />,
  empty: () => (
    <StateView
      data-key="payment_method_choose_sheet_empty_widget"
      picture="payments/empty_large"
      message={t('ext.payments.methods.choose.empty')}
    >
      <Button name="add_button" view="empty_add_button" onClick={add}>
        {t('ext.payments.methods.choose.empty_add')}
      </Button>
    </StateView>
  ),
  name: 'payment_method_item_tap',
  itemType: (method) => `Payment method ${isWallet(method) ? 'wallet' : 'card'}`,
}

export const paymentMethodChooseSheet = pickerSheet(paymentMethodPicker)
