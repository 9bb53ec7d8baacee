import { type TextKey, t } from '../../core/translations/texts'
import { expiryOf, isExpired, isWallet } from './describePaymentMethod'
import { keyOf, say } from './edition'
import styles from './PaymentMethodLabel.module.css'
import type { PaymentMethod } from './paymentMethod'

interface Props {
  method: PaymentMethod
  /** Says that a wallet is there. */
  connected?: TextKey
}

/** The second line of a method in a list: how long a card is good, or that a wallet is there. */
export function MethodNote({ method, connected = keyOf('methods.list.connected') }: Props) {
  if (isWallet(method)) return <span>{t(connected)}</span>
  const expiry = expiryOf(method)
  if (!expiry) return null
  return isExpired(method) ? (
    <span>
      <span className={styles.alert}>{say('methods.list.expired')}</span>
      {expiry}
    </span>
  ) : (
    <span>
      {say('methods.list.expiring')}
      {expiry}
    </span>
  )
}
