import { NoDataError } from '../../core/network/errors'
import { services } from '../../core/services'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import { LotteriesRepository } from './lotteriesRepository'
import type { Lottery } from './lottery'

/** One lottery, for its screens and sheets. */
export class LotteryModel extends VyrScreenModel {
  lottery: Lottery | null = null
  protected readonly code: string

  constructor({ code }: { code: string }) {
    super()
    this.code = code
  }

  override get analyticsItem() {
    return { type: 'Lottery', value: this.code }
  }

  override load(): void | Promise<void> {
    this.watch(services.get(LotteriesRepository).watchLottery(this.code), (lottery) => {
      this.lottery = lottery
      this.error = lottery ? null : new NoDataError('No lottery')
    })
  }

  override refresh() {
    return services.get(LotteriesRepository).refreshLottery(this.code)
  }
}
