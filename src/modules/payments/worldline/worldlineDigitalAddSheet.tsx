import { services } from '../../../core/services'
import { Ring } from '../../../core/ui/Spinner'
import { VyrScreenModel } from '../../../core/ui/screens/screenModel'
import { type Close, defineSheet } from '../../../core/ui/screens/sheet'
import { endAdd } from '../addPaymentMethod'
import { edition, say } from '../edition'
import styles from '../PaymentMethodLabel.module.css'
import { PaymentsRepository } from '../paymentsRepository'
import type { WorldlineDigitalAddArguments } from '../routes'

/** A wallet needs no form: it is added while the sheet shows. */
class WorldlineDigitalAddSheetModel extends VyrScreenModel {
  readonly #args: WorldlineDigitalAddArguments
  readonly #close: Close<void>

  constructor(args: WorldlineDigitalAddArguments, close: Close<void>) {
    super()
    this.#args = args
    this.#close = close
  }

  override async load() {
    const added = await services.get(PaymentsRepository).addPaymentMethod(this.#args)
    this.#close()
    endAdd(added)
  }
}

export const worldlineDigitalAddSheet = defineSheet({
  model: (args: WorldlineDigitalAddArguments, close: Close<void>) => new WorldlineDigitalAddSheetModel(args, close),
  title: () => say('methods.add.title'),
  closable: true,
  keyedBar: edition().keysAll,
  loading: () => (
    <div className={styles.waiting}>
      <Ring size={40} />
    </div>
  ),
  body: () => null,
})
