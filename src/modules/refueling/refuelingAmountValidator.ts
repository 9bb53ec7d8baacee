import { formatMoney } from '../../core/format/money'
import { formatDecimal, parseNumber } from '../../core/format/numbers'
import { t } from '../../core/translations/texts'
import { FieldValidator, parsedRule, text } from '../../core/ui/fields/fieldValidator'

const read = (value: unknown) => parseNumber(text(value))

/** An amount as it is typed: digits, and cents behind either sign, whichever the keyboard has. */
export function typedAmount(typed: string) {
  const [, sign = ''] = formatDecimal(0.5)
  const amount = typed.replace(/[.,]/, sign)
  return /^\d*([.,]\d{0,2})?$/.test(amount) ? amount : null
}

/** Whole amounts stand without decimals. */
export const shownAmount = (amount: number) => formatMoney(amount, { decimals: Number.isInteger(amount) ? 0 : 2 })

export interface Amounts {
  /** The smallest and the largest one. */
  limits: readonly number[]
  /** These hold whatever the limits are. */
  offeredAmounts: readonly number[]
}

/** For the amount that is set aside before the pump runs. What the editors set may change while the member looks. */
export const refuelingAmountValidator = (amounts: Amounts) =>
  new FieldValidator([
    parsedRule(read, () => t('core.validation.decimal')),
    parsedRule(
      read,
      () => {
        const [min = 0, max = 0] = amounts.limits
        const values = { min: shownAmount(min), max: shownAmount(max) }
        return t('ext.refueling.at_pump.setup.step_1.amount_validation', values)
      },
      (amount) => {
        const [min = 0, max = 0] = amounts.limits
        return amounts.offeredAmounts.includes(amount) || (amount >= min && amount <= max)
      },
    ),
  ])
