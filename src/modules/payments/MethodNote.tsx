import { expiryOf, isExpired, isWallet } from './describePaymentMethod'
import { say } from './edition'
import styles from './PaymentMethodLabel.module.css'
import type { PaymentMethod } from './paymentMethod'

/** The second line of a method in a list: how long a card is good, or that a wallet is there. */
export function MethodNote({ method }: { method: PaymentMethod }) {
  if (isWallet(method)) return <span>{say('methods.list.connected')}</span>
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
