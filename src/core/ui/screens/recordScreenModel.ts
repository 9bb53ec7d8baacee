import type { Observable } from 'rxjs'
import { NoDataError } from '../../errors'
import { FreshScreenModel } from './screenModel'

interface OneRecord<T, K> {
  /** What analytics call it. */
  type?: string
  key: K
  /** null: there is none. */
  watch: (key: K) => Observable<T | null>
  refresh: (key: K) => Promise<unknown>
}

/** For the screen of one record, such as a coupon or an order. */
export class RecordScreenModel<T, K extends string | number> extends FreshScreenModel {
  /** What the screen shows has one. */
  record: T | null = null
  protected readonly key: K
  readonly #one: OneRecord<T, K>

  constructor(one: OneRecord<T, K>) {
    super()
    this.key = one.key
    this.#one = one
  }

  override get analyticsItem() {
    const { type } = this.#one
    return type === undefined ? undefined : { type, value: this.key }
  }

  override load(): void | Promise<void> {
    this.watch(this.#one.watch(this.key), (record) => {
      this.record = record
      this.error = record ? null : new NoDataError(`No record ${this.key}`)
    })
  }

  override async refresh() {
    await this.#one.refresh(this.key)
  }
}
