// Loaded together when the first of them opens: with poor reception, the way on needs no more files.

export { addToBasketSuccessSheet } from './basket/addToBasketSuccessSheet'
export { BasketScreen } from './basket/BasketScreen'
export { BasketSuccessScreen } from './basket/BasketSuccessScreen'
export { BasketSummaryScreen } from './basket/BasketSummaryScreen'
export { CategoryScreen, RewardsScreen } from './CategoryScreen'
export { MainMenuRewardsScreen } from './MainMenuRewardsScreen'
export { RewardDetailsScreen } from './RewardDetailsScreen'
export { rewardInquiryChooseSheet } from './rewardInquiryChooseSheet'
