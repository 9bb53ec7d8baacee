import { route, sheet } from '../../core/navigation/route'
import type { ListFilter } from '../../core/ui/filters/listFilter'
import type { RewardInquiryOption } from './rewardInquiry'

export const mainMenuRewards = route('mainMenuRewards')
export const rewardDetails = route<{ rewardCode: string }>('rewardDetails')
export const rewardsCategoryDetails = route<{ categoryCode: string; filter: ListFilter }>('rewardsCategoryDetails')
export const rewardsList = route<{ categoryCode?: string; filter?: ListFilter } | void>('rewardsList')
export const rewardsBasket = route('rewardsBasket')
export const rewardsBasketSummary = route('rewardsBasketSummary')
export const rewardsBasketSuccess = route<{ orderId?: number }>('rewardsBasketSuccess')

export const rewardAddToBasketSuccess = sheet<{ rewardCode: string }>('rewardAddToBasketSuccess')

export interface RewardInquiryChooseArguments {
  locationCode: string
  terminalCode: string
  chosenCode?: string
}
/** Answers null when the member wants none. */
export const extRewardInquiryChoose = sheet<RewardInquiryChooseArguments, RewardInquiryOption | null>(
  'extRewardInquiryChoose',
  { draggable: false },
)
