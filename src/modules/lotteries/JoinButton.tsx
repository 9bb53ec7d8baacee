import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { isGame } from './joining'
import type { LotteryDetailsModel } from './lotteryDetailsModel'

export function JoinButton({ model }: { model: LotteryDetailsModel }) {
  if (!model.canJoin) return null
  const { lottery, hasUnseenResult } = model
  const text = !isGame(lottery!)
    ? 'lotteries.details.coupons.join_button'
    : lottery!.pointsPaymentLottery && !hasUnseenResult
      ? 'lotteries.details.gamification.pay_button'
      : 'lotteries.details.gamification.join_button'
  return (
    <Button name="join_button" onClick={() => model.join()}>
      {t(text)}
    </Button>
  )
}
