import { repetitionOf } from '../../core/changes/spend'
import { showErrorDialog } from '../../core/dialogs/dialogs'
import { services } from '../../core/services'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import type { Close } from '../../core/ui/screens/sheet'
import { LotteriesRepository } from './lotteriesRepository'
import type { LotteryRegistrationResult } from './registrationResult'
import { showResult } from './showResult'

/** A game shows what the back end has decided. */
export abstract class GameModel extends VyrScreenModel {
  readonly #code: string
  readonly #close: Close<void>
  #hasEnded = false

  constructor({ code }: { code: string }, close: Close<void>) {
    super()
    this.#code = code
    this.#close = close
  }

  override get analyticsItem() {
    return { type: 'Lottery', value: this.#code }
  }

  protected async play() {
    try {
      const result = await services.get(LotteriesRepository).play(this.#code)
      this.own(() => this.#hasEnded || this.#tellRepeated(result))
      return result
    } catch (error) {
      // Who has left the game believes that it counts, or doesn't.
      if (this.isDisposed) showErrorDialog(error)
      throw error
    }
  }

  protected async end(result: LotteryRegistrationResult) {
    this.#hasEnded = true
    this.#close()
    await showResult(result)
    await this.#tellRepeated(result)
  }

  async #tellRepeated(result: LotteryRegistrationResult) {
    showErrorDialog(await repetitionOf(result))
  }
}
