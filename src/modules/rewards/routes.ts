import { route, sheet } from '../../core/navigation/route'

export const mainMenuRewards = route('mainMenuRewards')
export const rewardDetails = route<{ rewardCode: string }>('rewardDetails')
export const rewardsCategoryDetails = route<{ categoryCode: string }>('rewardsCategoryDetails')
export const rewardsList = route<{ categoryCode?: string } | void>('rewardsList')
export const rewardsBasket = route('rewardsBasket')
export const rewardsBasketSummary = route('rewardsBasketSummary')
export const rewardsBasketSuccess = route<{ orderId?: number }>('rewardsBasketSuccess')

export const rewardAddToBasketSuccess = sheet<{ rewardCode: string }>('rewardAddToBasketSuccess')
