import { MembersBackEnd } from '../../network/endpoints'
import { services } from '../../services'
import { t } from '../../translations/texts'

export interface ValidationRule {
  check: (value: unknown) => boolean
  /** What the member reads when the check fails: it says what to do. */
  message: () => string
}

export const text = (value: unknown) => (value == null ? '' : String(value))

export const requiredRule: ValidationRule = {
  check: (value) => text(value) !== '',
  message: () => t('core.validation.required'),
}

/** A pattern of the back end. One that is broken lets nothing through. */
export const patternRule = (pattern: string, message: ValidationRule['message']): ValidationRule => ({
  check(value) {
    try {
      return typeof value === 'string' && new RegExp(pattern).test(value)
    } catch {
      return false
    }
  },
  message,
})

/** Looks at what will be sent: where that is the plus sign and the digits alone, the rest is the member's own matter. */
export const phonePatternRule = (pattern: string, message: ValidationRule['message']): ValidationRule => {
  const rule = patternRule(pattern, message)
  return { message, check: (value) => rule.check(services.get(MembersBackEnd).phoneNumber(text(value))) }
}

/** A rule on what the value says, such as a number or a date. A value that can't be read fails it. */
export const parsedRule = <T>(
  parse: (value: unknown) => T | null,
  message: ValidationRule['message'],
  check: (parsed: T) => boolean = () => true,
): ValidationRule => ({
  check(value) {
    const parsed = parse(value)
    return parsed !== null && check(parsed)
  },
  message,
})

export class FieldValidator {
  readonly rules: readonly ValidationRule[]
  readonly #isOptional: boolean | (() => boolean)

  /** `optional`: an empty value is fine, always or for now. */
  constructor(
    rules: readonly ValidationRule[] = [],
    { optional = false }: { optional?: boolean | (() => boolean) } = {},
  ) {
    this.rules = rules
    this.#isOptional = optional
  }

  get optional() {
    return typeof this.#isOptional === 'function' ? this.#isOptional() : this.#isOptional
  }

  /** The message of the first rule that fails, or null. */
  validate(value: unknown): string | null {
    const given = requiredRule.check(value)
    if (!given) return this.optional ? null : requiredRule.message()
    return this.rules.find((rule) => !rule.check(value))?.message() ?? null
  }
}
