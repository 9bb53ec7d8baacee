import { BehaviorSubject, type Observable } from 'rxjs'
import { Changing } from '../../changing'
import { logger } from '../../device/logger'
import { type FieldValidator, text } from './fieldValidator'

type Validator = FieldValidator | null

const log = logger('Field')

/** What the member types or chooses in one place of a form, and what is wrong with it. Belongs to the screen's model. */
export class Field<T = string> extends Changing {
  /** Blanks around its text belong to it. */
  readonly isExact: boolean = false
  /** The value now, and each one after it. */
  readonly changes: Observable<T>

  readonly #value: BehaviorSubject<T>
  readonly #ready: Promise<void>
  #validator: Validator = null
  /** What is wrong may be shown: not before the member has had his say. */
  #judged: boolean
  #edited = false
  /** What the back end finds wrong with the present value. */
  #refusal: string | null = null

  /** A validator whose pattern is still on its way may come as a promise. */
  constructor(value: T, validator: Validator | Promise<Validator> = null) {
    super()
    this.#value = new BehaviorSubject(value)
    this.changes = this.#value.asObservable()
    this.#judged = text(value) !== '' && value !== false
    if (!(validator instanceof Promise)) this.#validator = validator
    this.#ready = Promise.resolve(validator).then(
      (made) => {
        if (made === this.#validator) return
        this.#validator = made
        this.changed()
      },
      // A pattern that can't be had keeps nobody from his form: the back end checks again.
      (error) => log.severe('Validator error', error),
    )
  }

  get value() {
    return this.#value.value
  }

  set value(value: T) {
    if (value === this.value) return
    this.#edited = true
    this.#refusal = null
    this.#value.next(value)
    this.changed()
  }

  get validator() {
    return this.#validator
  }

  /** What counts of it: phones put a blank behind each word that they fill in. */
  get #meant() {
    return typeof this.value === 'string' && !this.isExact ? (this.value.trim() as T) : this.value
  }

  /** What is wrong with the value, shown or not. */
  get problem() {
    return this.#validator?.validate(this.#meant) ?? null
  }

  /** What stands under the field. */
  get message() {
    return this.#refusal ?? (this.#judged ? this.problem : null)
  }

  /** The back end has refused the value: the reason stands under the field until the member changes or sends it again. */
  refuse(reason: string) {
    this.#refusal = reason
    this.changed()
  }

  /** Empty for something new, such as another code: nothing is wrong with it yet. */
  beginAnew(value: T) {
    this.#judged = false
    this.value = value
    this.#edited = false
  }

  /**
   * The member went on to something else. His tap ends first: the reason moves all that stands below the field, and a button
   * there would slip from under his finger.
   */
  left() {
    setTimeout(() => this.#edited && this.#judge(), 200)
  }

  /** Shows what is wrong, and answers whether nothing is. */
  async check() {
    // With poor reception a pattern may never come, and the back end checks again.
    await Promise.race([this.#ready, new Promise((resolve) => setTimeout(resolve, 3000))])
    this.#judge()
    this.value = this.#meant
    if (this.#refusal !== null) {
      this.#refusal = null
      this.changed()
    }
    return this.problem === null
  }

  #judge() {
    if (this.#judged) return
    this.#judged = true
    this.changed()
  }
}

/** For passwords, and for answers that only the member knows: they are sent as he has typed them. */
export class SecretField extends Field<string> {
  override readonly isExact = true
}
