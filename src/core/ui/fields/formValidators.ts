import { parseDate, startOfDay } from '../../format/dates'
import { formatDecimal, formatWhole, parseInteger, parseNumber } from '../../format/numbers'
import { fieldRules } from '../../reference/fieldRules'
import { t } from '../../translations/texts'
import {
  FieldValidator,
  parsedRule,
  patternRule,
  phonePatternRule,
  requiredRule,
  text,
  type ValidationRule,
} from './fieldValidator'

type Message = ValidationRule['message']

/** What the back end says of fields. */
export interface FieldRules {
  parameter: (code: string) => Promise<string | null>
  passwordPolicies: () => Promise<readonly { rule: string | null; message: string | null }[]>
}

interface Options {
  /** An empty field is fine. */
  optional?: boolean
}

const date = (value: unknown) => (value instanceof Date ? value : parseDate(text(value)))
const integer = (value: unknown) => parseInteger(text(value))
const decimal = (value: unknown) => parseNumber(text(value))

/** The usual validators of forms. Null: the field takes anything. */
export class FormValidators {
  static readonly standard = () => new FormValidators(fieldRules)

  readonly #rules: FieldRules

  constructor(rules: FieldRules) {
    this.#rules = rules
  }

  required() {
    return new FieldValidator()
  }

  /** The value matches a pattern of the back end, if there is one. */
  pattern(pattern: string | null | undefined, options: Options = {}, message = () => t('core.validation.general')) {
    return pattern ? new FieldValidator([patternRule(pattern, message)], options) : this.#unchecked(options)
  }

  async email({ pattern, ...options }: Options & { pattern?: string | null } = {}) {
    const known = pattern ?? (await this.#rules.parameter('EMAIL_PATTERN'))
    return this.pattern(known, options, () => t('core.validation.email'))
  }

  async phone({ pattern, ...options }: Options & { pattern?: string | null } = {}) {
    const known = pattern ?? (await this.#rules.parameter('PHONE_PATTERN'))
    if (!known) return this.#unchecked(options)
    return new FieldValidator([phonePatternRule(known, () => t('core.validation.phone_number'))], options)
  }

  /** One rule for each policy: a password field lists them. */
  async password(options: Options = {}) {
    const policies = await this.#rules.passwordPolicies()
    if (!policies.length) return this.#unchecked(options)
    const rules = policies.map(({ rule, message }) => patternRule(rule ?? '', () => message ?? ''))
    return new FieldValidator(rules, options)
  }

  /** The same as in another field, such as the new password. */
  matches(other: () => unknown, options: Options = {}) {
    const check = (value: unknown) => value === other()
    return new FieldValidator([{ check, message: () => t('core.validation.confirm_password') }], options)
  }

  date(options: Options = {}) {
    return new FieldValidator([parsedRule(date, () => t('core.validation.date'))], options)
  }

  /** A birth date that is long enough ago for the programme. */
  async minimumAge(options: Options = {}) {
    const years = parseInteger(await this.#rules.parameter('CUSTOMER_MIN_AGE'))
    if (years === null) return this.#unchecked(options)
    const message = () => t('core.validation.birth_date', { years })
    const oldEnough = (birth: Date) => {
      const birthday = startOfDay(birth)
      birthday.setFullYear(birthday.getFullYear() + years)
      return birthday <= new Date()
    }
    return new FieldValidator([parsedRule(date, message, oldEnough)], options)
  }

  decimal({ min, ...options }: Options & { min?: number } = {}) {
    const rules = [parsedRule(decimal, () => t('core.validation.decimal'))]
    if (min !== undefined) {
      const message = () => t('core.validation.decimal_min', { decimal: formatDecimal(min) })
      rules.push(parsedRule(decimal, message, (number) => number >= min))
    }
    return new FieldValidator(rules, options)
  }

  /** A `min` that changes while the member types comes as a function. */
  numberRange({ min, max, ...options }: Options & { min?: number | (() => number); max?: number } = {}) {
    const rules: ValidationRule[] = []
    const add = (message: Message, check?: (number: number) => boolean) =>
      rules.push(parsedRule(integer, message, check))
    if (min !== undefined) {
      const lowest = typeof min === 'function' ? min : () => min
      const message = () => t('core.validation.integer_min', { integer: formatWhole(lowest()) })
      add(message, (number) => number >= lowest())
    }
    if (max !== undefined) {
      const message = () => t('core.validation.integer_max', { integer: formatWhole(max) })
      add(message, (number) => number <= max)
    }
    if (!rules.length) add(() => t('core.validation.integer'))
    return new FieldValidator(rules, options)
  }

  /** A consent. An optional one may be refused, but not left open. */
  mustAgree({ optional = false }: Options = {}) {
    const check = (value: unknown) => value === true || (optional && value === false)
    return new FieldValidator([{ check, message: requiredRule.message }])
  }

  #unchecked({ optional }: Options) {
    return optional ? null : this.required()
  }
}
