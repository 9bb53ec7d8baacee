import type { Observable } from 'rxjs'
import type { Field } from '../fields/field'
import { VyrScreenModel } from './screenModel'

/** Switches that take effect at once. One that is refused goes back. */
export abstract class SwitchesScreenModel extends VyrScreenModel {
  /** Shows what is stored, and sends what the member makes of it. `send` answers whether that holds. */
  protected keep(field: Field<boolean>, stored: Observable<boolean>, send: (value: boolean) => Promise<boolean>) {
    let known = field.value
    this.watch(stored, (value) => {
      known = value
      field.value = value
    })
    const changes = field.changes.subscribe(async (value) => {
      if (value === known) return
      let done = false
      await this.act(async () => {
        done = await send(value)
      })
      if (done) known = value
      else field.value = known
    })
    this.own(() => changes.unsubscribe())
  }
}
