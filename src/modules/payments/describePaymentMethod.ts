import { t } from '../../core/translations/texts'
import { cardNetworks } from './card'
import { edition } from './edition'
import { paymentKind } from './paymentKinds'
import type { PaymentMethod } from './paymentMethod'

/** Of a card. */
export const networkOf = ({ identifier }: PaymentMethod) => cardNetworks[identifier?.toUpperCase() ?? '']

export const isWallet = ({ type }: PaymentMethod) => !!paymentKind(type)?.isWallet

/** Its sign; a card of an unknown brand has none. */
export const pictureOf = (method: PaymentMethod) => paymentKind(method.type)?.picture ?? networkOf(method)?.picture

/** "Visa •••• 4242" */
export function nameOf(method: PaymentMethod) {
  if (isWallet(method)) return t(paymentKind(method.type)!.name)
  const name = t(networkOf(method)?.name ?? 'payments.methods.type.defaults')
  return method.last4 ? `${name} •••• ${method.last4}` : name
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

const createdAt = ({ createDate }: PaymentMethod) => createDate?.getTime() ?? Number.MAX_SAFE_INTEGER
const byAge = (a: PaymentMethod, b: PaymentMethod) => createdAt(b) - createdAt(a)

/** The usual one first, then what can still be used, then the newest. */
export const byUse = (a: PaymentMethod, b: PaymentMethod) =>
  Number(b.isDefault ?? false) - Number(a.isDefault ?? false) ||
  Number(isExpired(a)) - Number(isExpired(b)) ||
  byAge(a, b)

/** As the lists have them. */
export const listed = (methods: readonly PaymentMethod[]) => methods.toSorted(edition().usualFirst ? byUse : byAge)
