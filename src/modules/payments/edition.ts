import { services } from '../../core/services'
import { type TextKey, t } from '../../core/translations/texts'

/** The brand's edition has words of its own for the ways to pay, and its card form asks for the address. */
export class PaymentsEdition {
  readonly family: 'payments' | 'ext.payments'

  constructor(family: PaymentsEdition['family']) {
    this.family = family
  }
}

export const isBrand = () => services.find(PaymentsEdition)?.family !== 'payments'

type Own<Family extends string, Key = TextKey> = Key extends `${Family}.${infer Rest}` ? Rest : never
/** What both editions have a text for. */
export type PaymentTextKey = Own<'payments'> & Own<'ext.payments'>

export const keyOf = (key: PaymentTextKey) => `${isBrand() ? 'ext.payments' : 'payments'}.${key}` as TextKey
export const say = (key: PaymentTextKey, values?: Parameters<typeof t>[1]) => t(keyOf(key), values)
