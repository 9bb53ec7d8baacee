import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { PickerSkeleton } from '../../core/ui/pickers/PickerSkeleton'
import { type PickerArguments, pickerSheet } from '../../core/ui/pickers/pickerSheet'
import { Icon } from '../../core/ui/pictures/Icon'
import { Picture } from '../../core/ui/pictures/Picture'
import { StateView } from '../../core/ui/screens/StateView'
import { cardNetworks } from './card'
import { say } from './edition'
import styles from './PaymentMethodLabel.module.css'
import { paymentKind } from './paymentKinds'
import { PaymentsRepository } from './paymentsRepository'
import { watchPaymentTypes } from './paymentTypes'
import type { PaymentTypeOption } from './routes'

const keyOf = ({ merchant, type }: PaymentTypeOption) => `${merchant.merchantId}-${type}`

export const paymentMerchantChooseSheet = pickerSheet<PaymentTypeOption, PickerArguments, PaymentTypeOption>({
  title: () => say('merchants.choose.title'),
  id: keyOf,
  label: ({ type, networks }) => (
    <span className={styles.label}>
      <span className={styles.sign}>
        {paymentKind(type)?.picture ? (
          <Picture name={paymentKind(type)!.picture!} size={50} />
        ) : (
          <Icon name="payments/credit_card_icon" size={32} />
        )}
      </span>
      <span className={styles.text}>
        <strong>{t(paymentKind(type)?.label ?? 'payments.merchants.type.defaults')}</strong>
        <span className={styles.networks}>
          {networks
            .map((network) => cardNetworks[network]?.picture)
            .filter((picture) => picture !== undefined)
            .map((picture) => (
              <Picture key={picture} name={picture} size={38} />
            ))}
        </span>
      </span>
    </span>
  ),
  items: watchPaymentTypes,
  refresh: () => services.get(PaymentsRepository).merchants.refresh(),
  confirm: {
    label: () => say('merchants.choose.done'),
    mark: () => 'radio',
    answer: ([option]) => option!,
  },
  loading: () => <PickerSkeleton picture={[50, 32]} />,
  empty: () => (
    <StateView
      data-key="payment_merchant_choose_sheet_empty_widget"
      picture="payments/empty_large"
      message={say('merchants.choose.empty')}
    />
  ),
  name: 'payment_merchant_item_tap',
  itemType: 'Payment merchant',
  rowKey: () => 'payment_merchant_choose_item_widget',
})
