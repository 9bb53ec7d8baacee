import { t } from '../../core/translations/texts'
import { ChooseCard } from '../../core/ui/ChooseCard'
import { useField } from '../../core/ui/fields/useField'
import { Icon } from '../../core/ui/pictures/Icon'
import { TapArea } from '../../core/ui/TapArea'
import { isExpired } from './describePaymentMethod'
import { edition, say } from './edition'
import { PaymentMethodLabel } from './PaymentMethodLabel'
import styles from './PaymentMethodLabel.module.css'
import type { PaymentChoice } from './paymentChoice'

interface Props {
  choice: Pick<PaymentChoice, 'field' | 'state' | 'choose'>
  name?: string
}

/** How the member pays for what the screen is about, and why that can't be at the moment. */
export function PaymentMethodSelectorCard({ choice, name = 'payment_method_picker' }: Props) {
  useField(choice.field)
  const method = choice.field.value
  // The bank has the last word: it may take the card all the same.
  const warning = choice.state?.message ?? (method && isExpired(method) && t('payments.errors.declines.expired_card'))
  const { change } = edition()
  const chosen = method && (
    <PaymentMethodLabel method={method}>
      <span>{say('methods.picker.message')}</span>
      {warning && <span className={styles.alert}>{warning}</span>}
    </PaymentMethodLabel>
  )
  return (
    <ChooseCard
      title={say('methods.picker.title')}
      addLabel={say('methods.picker.add')}
      choose={() => choice.choose()}
      changeText={change}
      name={name}
    >
      {chosen && !change ? (
        <TapArea name={name} className={styles.whole} onClick={() => choice.choose()}>
          {chosen}
          <Icon name="core/arrow_right_small" size={16} />
        </TapArea>
      ) : (
        chosen
      )}
    </ChooseCard>
  )
}
