import { checkMember } from '../../core/navigation/checkMember'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { canJoin, gameOf, isGame } from './joining'
import { LotteriesRepository } from './lotteriesRepository'
import { LotteryModel } from './lotteryModel'
import { lotteryCoupon } from './routes'

export class LotteryDetailsModel extends LotteryModel {
  /** Of a game that the member has left before its end. */
  hasUnseenResult = false

  override load() {
    super.load()
    this.watch(services.get(LotteriesRepository).watchUnseenResult(this.key), (result) => {
      this.hasUnseenResult = result !== null
    })
  }

  get canJoin() {
    const { lottery } = this
    if (!lottery || this.hasUnseenResult) return this.hasUnseenResult
    // Its details say what a game costs: nobody plays it before he could read them.
    return canJoin(lottery) && (!lottery.pointsPaymentLottery || lottery.detailsLoaded)
  }

  join() {
    const navigation = services.get(NavigationService)
    const args = { code: this.key }
    if (!checkMember()) return
    const game = isGame(this.lottery!) && gameOf(this.lottery!)
    return game ? navigation.showSheet(game, args) : navigation.pushNamed(lotteryCoupon, args)
  }
}
