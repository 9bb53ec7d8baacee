import { services } from '../../core/services'
import { type TextKey, t } from '../../core/translations/texts'

interface Facts {
  /** Where the words about paying stand. */
  words: 'payments' | 'ext.payments'
  /** What leads from the chosen way to another. null: a tap on the way itself does. */
  change: TextKey | null
  /** The lists begin with the usual way; else with the newest. */
  usualFirst: boolean
  /** While money is set aside for a tank, it still looks like the pump's own page. */
  looksLikePump: boolean
  /** While the member's bank decides, an animation plays; else the ring turns. */
  isAnimated: boolean
  /** Where those of the card's form stand. */
  cardWords: 'worldline' | 'ext.worldline'
  /** The card's form asks for its owner's address, and for all that it has fields for; else for what the provider wants. */
  asksAll: boolean
  /** What analytics call a method. */
  itemType: 'Payment method' | 'PaymentMethod'
  /** Bars, rows and the fields of a card have keys of their own. */
  keysAll: boolean
}

/** How the editions differ in paying. */
export class PaymentsEdition {
  static readonly standard = () =>
    new PaymentsEdition({
      words: 'payments',
      change: null,
      usualFirst: false,
      looksLikePump: false,
      isAnimated: true,
      cardWords: 'worldline',
      asksAll: false,
      itemType: 'Payment method',
      keysAll: false,
    })

  readonly facts: Facts

  constructor(facts: Facts) {
    this.facts = facts
  }
}

export const edition = () => services.get(PaymentsEdition).facts

/** The key of a view that has its own in one of the editions. */
export const keyed = (key: string) => edition().keysAll && { 'data-key': key }

type Own<Family extends string, Key = TextKey> = Key extends `${Family}.${infer Rest}` ? Rest : never
/** What both editions have a text for. */
export type PaymentTextKey = Own<'payments'> & Own<'ext.payments'>

export const keyOf = (key: PaymentTextKey) => `${edition().words}.${key}` as TextKey
export const say = (key: PaymentTextKey, values?: Parameters<typeof t>[1]) => t(keyOf(key), values)
