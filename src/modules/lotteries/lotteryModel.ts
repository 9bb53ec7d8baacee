import { services } from '../../core/services'
import { RecordScreenModel } from '../../core/ui/screens/recordScreenModel'
import { LotteriesRepository } from './lotteriesRepository'
import type { Lottery } from './lottery'

/** One lottery, for its screens and sheets. */
export class LotteryModel extends RecordScreenModel<Lottery, string> {
  constructor({ code }: { code: string }) {
    super({
      type: 'Lottery',
      key: code,
      watch: (code) => services.get(LotteriesRepository).watchLottery(code),
      refresh: (code) => services.get(LotteriesRepository).refreshLottery(code),
    })
  }

  get lottery() {
    return this.record
  }
}
