import type { Target } from '../../core/navigation/link'
import { wholeNumber } from '../../core/navigation/link'
import type { Route, Sheet } from '../../core/navigation/route'
import { couponsList } from '../coupons/routes'
import { locationDetails, mainMenuLocations } from '../locations/routes'
import { lotteriesList, lotteryDetails } from '../lotteries/routes'
import { messageDetails } from '../messages/routes'
import { offerDetails, offersList } from '../offers/routes'
import { mainMenuRewards, rewardDetails, rewardsBasket } from '../rewards/routes'
import { surveyFill, surveysList } from '../surveys/routes'
import type { MessagePayload } from './messagePayload'

const open = <A>(opens: Route<A, unknown> | Sheet<A, unknown>, ...[args]: void extends A ? [] : [args: A]): Target => ({
  opens: opens as Target['opens'],
  args,
})

/** What each type of message opens, by the id of what it is about. */
const targets: Readonly<Record<string, (id: string | null) => Target | null>> = {
  MARKETING_OFFERS: (id) => (id ? open(offerDetails, { offerCode: id }) : open(offersList)),
  LOTTERIES: (id) => (id ? open(lotteryDetails, { code: id }) : open(lotteriesList)),
  SURVEYS: (id) => (id ? open(surveyFill, { surveyCode: id }) : open(surveysList)),
  PRODUCT: () => open(rewardsBasket),
  REWARDS: (id) => (id ? open(rewardDetails, { rewardCode: id }) : open(mainMenuRewards)),
  COUPON_TYPES: () => open(couponsList),
  LOCATIONS: (id) => {
    if (!id) return open(mainMenuLocations)
    const locationId = wholeNumber(id)
    return locationId === undefined ? null : open(locationDetails, { locationId, openExpanded: true })
  },
}

/** `action`: the button that the member tapped, or what the system says of his tap. Every other message opens itself. */
export function targetOf({ id, custom, buttons }: MessagePayload, action: string | null): Target | null {
  const chosen =
    !action || custom?.action === action
      ? custom
      : (buttons.find((one) => one.action === action) ?? { action, id: null })
  const type = chosen?.action ?? ''
  if (Object.hasOwn(targets, type)) return targets[type]!(chosen!.id)
  const messageId = wholeNumber(id)
  return messageId === undefined ? null : open(messageDetails, { messageId })
}
