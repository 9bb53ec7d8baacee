import type { BehaviorSubject } from 'rxjs'
import { route, sheet } from '../../core/navigation/route'
import type { ListFilter } from '../../core/ui/filters/listFilter'
import type { InquiryPlace, RewardInquiryOption } from './rewardInquiry'

export const mainMenuRewards = route('mainMenuRewards')
export const rewardDetails = route<{ rewardCode: string }>('rewardDetails')
/** As the member narrows the catalogue, wherever he does it: the pages below show it so too. */
export type CatalogueFilter = BehaviorSubject<ListFilter>
export interface CategoryArguments {
  categoryCode?: string
  filter?: CatalogueFilter
}
/** A category with others in it. */
export const rewardsCategoryDetails = route<CategoryArguments>('rewardsCategoryDetails')
export const rewardsList = route<CategoryArguments | void>('rewardsList')
export const rewardsBasket = route('rewardsBasket')
export const rewardsBasketSummary = route('rewardsBasketSummary')
export const rewardsBasketSuccess = route<{ orderId?: number }>('rewardsBasketSuccess')

export const rewardAddToBasketSuccess = sheet<{ rewardCode: string }>('rewardAddToBasketSuccess')

export interface RewardInquiryChooseArguments extends InquiryPlace {
  chosenCode?: string
}
/** Answers null when the member wants none. */
export const extRewardInquiryChoose = sheet<RewardInquiryChooseArguments, RewardInquiryOption | null>(
  'extRewardInquiryChoose',
  { draggable: false },
)
