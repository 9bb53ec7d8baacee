import { formatMoney } from '../../core/format/money'
import { parseNumber } from '../../core/format/numbers'
import { t } from '../../core/translations/texts'
import { FieldValidator, parsedRule, text } from '../../core/ui/fields/fieldValidator'

const read = (value: unknown) => parseNumber(text(value))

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
