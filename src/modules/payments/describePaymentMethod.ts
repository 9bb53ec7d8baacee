import { t } from '../../core/translations/texts'
import type { PictureName } from '../../core/ui/pictures/Picture'
import type { PaymentMethod } from './paymentMethod'

export const wallets: Record<string, PictureName> = { APPLE_PAY: 'apple/pay_icon', GOOGLE_PAY: 'google/pay_icon' }
export const brands: Record<string, PictureName> = {
  VISA: 'payments/visa_icon',
  MASTERCARD: 'payments/mastercard_icon',
  AMERICAN_EXPRESS: 'payments/amex_icon',
}
const names = {
  APPLE_PAY: 'payments.methods.type.apple_pay',
  GOOGLE_PAY: 'payments.methods.type.google_pay',
  VISA: 'payments.methods.type.visa',
  MASTERCARD: 'payments.methods.type.mastercard',
} as const

const upper = (code: string | null) => code?.toUpperCase() ?? ''

export const isWallet = ({ type }: PaymentMethod) => upper(type) in wallets

/** Its sign; a card of an unknown brand has none. */
export const pictureOf = ({ type, identifier }: PaymentMethod) => wallets[upper(type)] ?? brands[upper(identifier)]

/** "Visa •••• 4242" */
export function nameOf(method: PaymentMethod) {
  const code = upper(isWallet(method) ? method.type : method.identifier)
  const name = t(names[code as keyof typeof names] ?? 'payments.methods.type.defaults')
  return method.last4 && !isWallet(method) ? `${name} •••• ${method.last4}` : name
}

/** The last month in which a card is good: "09/28". */
export const expiryOf = ({ expiresYear, expiresMonth }: PaymentMethod) =>
  expiresYear && expiresMonth
    ? `${String(expiresMonth).padStart(2, '0')}/${String(expiresYear % 100).padStart(2, '0')}`
    : null

export function isExpired({ expiresYear, expiresMonth }: PaymentMethod, now = new Date()) {
  if (!expiresYear || !expiresMonth) return false
  const year = expiresYear < 100 ? expiresYear + 2000 : expiresYear
  return year * 12 + expiresMonth - 1 < now.getFullYear() * 12 + now.getMonth()
}

/** The usual one first, then what can still be used, then the newest. */
export const byUse = (a: PaymentMethod, b: PaymentMethod) =>
  Number(b.isDefault ?? false) - Number(a.isDefault ?? false) ||
  Number(isExpired(a)) - Number(isExpired(b)) ||
  (b.createDate?.getTime() ?? Number.POSITIVE_INFINITY) - (a.createDate?.getTime() ?? Number.POSITIVE_INFINITY)
