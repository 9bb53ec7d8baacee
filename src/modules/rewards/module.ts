/*
 * Registers the rewards with the app: their models, pages, sheets, links, the service that follows
 * a payment, and the pending action for an order whose outcome the member hasn't seen. Screens and
 * basket code are imported only when one of these callbacks runs, so listing them here doesn't
 * load them.
 */
import { type Module, page, sheetPage } from '../../core/module'
import { link, type Target, text } from '../../core/navigation/link'
import { orderDetails } from '../orders/routes'
import { AfterOrderPayment } from '../payments/afterOrderPayment'
import { Reward } from './reward'
import { RewardCategory } from './rewardCategory'
import {
  extRewardInquiryChoose,
  mainMenuRewards,
  rewardAddToBasketSuccess,
  rewardDetails,
  rewardsBasket,
  rewardsBasketSuccess,
  rewardsBasketSummary,
  rewardsCategoryDetails,
  rewardsList,
} from './routes'

/**
 * Repeated calls get the same loaded module, so each page can ask for it anew.
 */
const screens = () => import('./screens')

export const rewardsModule: Module = {
  name: 'rewards',
  // The object exists from the start, but its two callbacks import `showOrdered` only when a
  // payment calls them.
  services(services) {
    const ordered = () => import('./basket/showOrdered')
    const afterPayment = new AfterOrderPayment({
      show: async (...order) => (await ordered()).showOrdered(...order),
      showLater: async (orderId) => (await ordered()).showOrderLater(orderId),
    })
    services.lazy(AfterOrderPayment, () => afterPayment)
  },
  models: [Reward, RewardCategory],
  pages: [
    page(mainMenuRewards, async () => (await screens()).MainMenuRewardsScreen),
    page(rewardsList, async () => (await screens()).RewardsScreen),
    page(rewardsCategoryDetails, async () => (await screens()).CategoryScreen),
    page(rewardsBasket, async () => (await screens()).BasketScreen),
    page(rewardsBasketSummary, async () => (await screens()).BasketSummaryScreen),
    page(rewardsBasketSuccess, async () => (await screens()).BasketSuccessScreen),
    page(rewardDetails, async () => (await screens()).RewardDetailsScreen),
  ],
  sheets: [
    sheetPage(extRewardInquiryChoose, async () => (await screens()).rewardInquiryChooseSheet),
    sheetPage(rewardAddToBasketSuccess, async () => (await screens()).addToBasketSuccessSheet),
  ],
  pendingActions: [
    {
      key: 'SentOrder',
      // Belongs to the note that `noteOrder` writes under the same key. An error from
      // `settleSentOrder` passes through to the caller.
      async resume() {
        const found = await (await import('./basket/placeRedemption')).settleSentOrder()
        // Nothing was found, yet the note may still stand, as when a try is open or another window
        // holds the lock: then it is 'not yet'. With the note gone this gives null.
        if (!found) return (await (await import('./basket/sentOrder')).notedOrder()) && 'not yet'
        // Whoever placed the order, or asked first, tells the member; opening the page here would
        // tell him twice.
        if (!found.isNews) return null
        return { opens: orderDetails as Target['opens'], args: { orderId: found.placed.orderId } }
      },
    },
  ],
  links: [
    link({ path: '/rewards/catalog', opens: mainMenuRewards }),
    link({ path: '/rewards/catalog/*', opens: rewardDetails, args: text('rewardCode') }),
    link({ path: '/basket', opens: rewardsBasket }),
  ],
}
