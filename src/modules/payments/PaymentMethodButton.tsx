import type { ComponentProps } from 'react'
import { Button } from '../../core/ui/Button'
import { Picture } from '../../core/ui/pictures/Picture'
import { isWallet, nameOf, pictureOf } from './describePaymentMethod'
import styles from './PaymentMethodButton.module.css'
import { paymentKind } from './paymentKinds'
import type { PaymentMethod } from './paymentMethod'

interface Props
  extends Pick<ComponentProps<typeof Button>, 'busy' | 'disabled' | 'incomplete' | 'name' | 'onClick' | 'view'> {
  /** What will pay. */
  method: PaymentMethod | null
  children: string
}

/** Pays; a wallet's button bears its sign instead of the words. */
export function PaymentMethodButton({ method, children, ...button }: Props) {
  if (!method || !isWallet(method)) return <Button {...button}>{children}</Button>
  const own = (
    <Button className={styles.wallet} aria-label={`${children}: ${nameOf(method)}`} {...button}>
      <Picture name={pictureOf(method)!} />
    </Button>
  )
  const { busy, disabled, incomplete, name, view, onClick } = button
  const Own = paymentKind(method.type)?.Button
  // Its owner's can't say that something is missing.
  if (!Own || busy || disabled || incomplete) return own
  return (
    <Own name={name} view={view} onClick={onClick}>
      {own}
    </Own>
  )
}
