import { map } from 'rxjs'
import { services } from '../../core/services'
import { Button } from '../../core/ui/Button'
import { PickerSkeleton } from '../../core/ui/pickers/PickerSkeleton'
import { type Picker, type PickerArguments, pickerSheet } from '../../core/ui/pickers/pickerSheet'
import { StateView } from '../../core/ui/screens/StateView'
import { useWatched } from '../../core/ui/useWatched'
import { addPaymentMethod } from './addPaymentMethod'
import { isWallet, listed } from './describePaymentMethod'
import { say } from './edition'
import { MethodNote } from './MethodNote'
import { PaymentMethodLabel } from './PaymentMethodLabel'
import styles from './PaymentMethodLabel.module.css'
import type { PaymentMethod } from './paymentMethod'
import { PaymentsRepository } from './paymentsRepository'

const repository = () => services.get(PaymentsRepository)

/** Goes where there is nobody through whom something can be added; until that is known, it keeps its place. */
function Head() {
  const merchants = useWatched(() => repository().merchants.watch())
  if (merchants?.length === 0) return null
  return (
    <div className={styles.head}>
      <h3>{say('methods.choose.add_title')}</h3>
      {merchants && (
        <Button look="text" name="add_button" onClick={addPaymentMethod}>
          {say('methods.choose.add')}
        </Button>
      )}
    </div>
  )
}

export const paymentMethodPicker: Picker<PaymentMethod, PickerArguments, PaymentMethod> = {
  title: () => say('methods.choose.title'),
  id: ({ methodId }) => methodId,
  label: (method) => (
    <PaymentMethodLabel method={method}>
      <MethodNote method={method} connected="payments.methods.list.connected" />
    </PaymentMethodLabel>
  ),
  items: () => repository().watchMethods().pipe(map(listed)),
  refresh: () => repository().refreshMethods(),
  confirm: { label: () => say('methods.choose.done'), mark: () => 'radio', answer: ([method]) => method! },
  head: Head,
  loading: () => <PickerSkeleton picture={[50, 32]} />,
  empty: () => (
    <StateView
      data-key="payment_method_choose_sheet_empty_widget"
      picture="payments/empty_large"
      message={say('methods.choose.empty')}
    >
      <Button name="add_button" view="empty_add_button" onClick={addPaymentMethod}>
        {say('methods.choose.empty_add')}
      </Button>
    </StateView>
  ),
  name: 'payment_method_item_tap',
  itemType: (method) => `Payment method ${isWallet(method) ? 'wallet' : 'card'}`,
  rowKey: (method) => `payment_method_choose_${isWallet(method) ? 'wallet' : 'card'}_item_widget`,
}

export const paymentMethodChooseSheet = pickerSheet(paymentMethodPicker)
