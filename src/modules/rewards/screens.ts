// Loaded together when the first of them opens: with poor reception, the way on needs no more files.

export { addToBasketSuccessSheet } from './addToBasketSuccessSheet'
export { BasketScreen } from './BasketScreen'
export { BasketSuccessScreen } from './BasketSuccessScreen'
export { BasketSummaryScreen } from './BasketSummaryScreen'
export { CategoryScreen, RewardsScreen } from './CategoryScreen'
export { MainMenuRewardsScreen } from './MainMenuRewardsScreen'
export { RewardDetailsScreen } from './RewardDetailsScreen'
export { rewardInquiryChooseSheet } from './rewardInquiryChooseSheet'
