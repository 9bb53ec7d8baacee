import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { ChooseCard } from '../../core/ui/ChooseCard'
import type { Field } from '../../core/ui/fields/field'
import { useField } from '../../core/ui/fields/useField'
import { isExpired } from './describePaymentMethod'
import { isBrand, say } from './edition'
import { PaymentMethodLabel } from './PaymentMethodLabel'
import labelStyles from './PaymentMethodLabel.module.css'
import type { PaymentMethod } from './paymentMethod'
import { paymentMethodChoose } from './routes'

interface Props {
  field: Field<PaymentMethod | null>
  /** Why the chosen wallet can't pay at the moment. */
  notice?: string | null
  name?: string
}

/** Also where a button can't go on without one. */
export async function choosePaymentMethod(field: Field<PaymentMethod | null>) {
  const selected = field.value?.methodId
  const chosen = await services.get(NavigationService).showSheet(paymentMethodChoose, { selected })
  if (chosen) field.value = chosen
}

/** How the member pays for what the screen is about. */
export function PaymentMethodSelectorCard({ field, notice, name = 'payment_method_picker' }: Props) {
  useField(field)
  const method = field.value
  // The bank has the last word: it may take the card all the same.
  const warning = notice ?? (method && isExpired(method) && t('payments.errors.declines.expired_card'))
  return (
    <ChooseCard
      title={say('methods.picker.title')}
      addLabel={say('methods.picker.add')}
      choose={() => choosePaymentMethod(field)}
      changeText={isBrand() ? 'ext.payments.methods.picker.change' : undefined}
      name={name}
    >
      {method && (
        <PaymentMethodLabel method={method}>
          <span>{say('methods.picker.message')}</span>
          {warning && <span className={labelStyles.alert}>{warning}</span>}
        </PaymentMethodLabel>
      )}
    </ChooseCard>
  )
}
