import type { ComponentProps } from 'react'
import { Button } from '../../core/ui/Button'
import { Picture } from '../../core/ui/pictures/Picture'
import { isWallet, nameOf, pictureOf } from './describePaymentMethod'
import styles from './PaymentMethodButton.module.css'
import type { PaymentMethod } from './paymentMethod'

interface Props
  extends Pick<ComponentProps<typeof Button>, 'busy' | 'disabled' | 'incomplete' | 'name' | 'onClick' | 'view'> {
  /** What will pay. */
  method: PaymentMethod | null
  children: string
}

/** Pays; a wallet's button bears its sign instead of the words. */
export const PaymentMethodButton = ({ method, children, ...button }: Props) =>
  method && isWallet(method) ? (
    <Button className={styles.wallet} aria-label={`${children}: ${nameOf(method)}`} {...button}>
      <Picture name={pictureOf(method)!} />
    </Button>
  ) : (
    <Button {...button}>{children}</Button>
  )
