import type { ReactNode } from 'react'
import { Icon } from '../../core/ui/pictures/Icon'
import { Picture } from '../../core/ui/pictures/Picture'
import { nameOf, pictureOf } from './describePaymentMethod'
import styles from './PaymentMethodLabel.module.css'
import type { PaymentMethod } from './paymentMethod'

interface Props {
  method: PaymentMethod
  /** What is to say of it, a line or two. */
  children?: ReactNode
}

/** A card or a wallet, in a row or in a card. */
export function PaymentMethodLabel({ method, children }: Props) {
  const picture = pictureOf(method)
  return (
    <span className={styles.label}>
      <span className={styles.sign}>
        {picture ? <Picture name={picture} size={50} /> : <Icon name="payments/default_icon" size={32} />}
      </span>
      <span className={styles.text}>
        <strong>{nameOf(method)}</strong>
        {children}
      </span>
    </span>
  )
}
