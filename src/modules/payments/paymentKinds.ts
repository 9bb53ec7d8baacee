import { card } from './card'
import type { PaymentKind } from './paymentKind'
import { applePay } from './wallets/applePay'
import { googlePay } from './wallets/googlePay'

/** All ways to pay, by the back ends' codes. Another one is a row here, and files of its own. */
export const paymentKinds: Readonly<Record<string, PaymentKind>> = {
  CARD: card,
  GOOGLE_PAY: googlePay,
  APPLE_PAY: applePay,
}

export const paymentKind = (type: string | null) => paymentKinds[type?.toUpperCase() ?? ''] as PaymentKind | undefined

/** Those that this phone can have. */
export async function enabledPaymentTypes() {
  const offered = await Promise.all(Object.values(paymentKinds).map(({ isOffered }) => isOffered()))
  return Object.keys(paymentKinds).filter((_, at) => offered[at])
}
