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

/** The amount that is reserved before the pump runs; the bounds come from the station's settings. */
export function refuelingAmountValidator({ min = 10, max = 140 } = {}) {
  const [least, most] = [min, max].map((amount) => formatMoney(amount, { decimals: 0 }))
  return new FieldValidator(
    [
      parsedRule(read, () => t('core.validation.decimal')),
      parsedRule(
        read,
        () => t('ext.refueling.at_pump.setup.step_1.amount_validation', { min: least!, max: most! }),
        (amount) => amount >= min && amount <= max,
      ),
    ],
    { optional: true },
  )
}
