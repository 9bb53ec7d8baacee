import { PriceChoice } from '../../core/ui/fields/PriceChoice'
import { ValueStepper } from '../../core/ui/fields/ValueStepper'
import type { Examples } from '../../gallery/examples'
import { BasketLineCard } from './basket/BasketLineCard'
import { linesOf } from './basket/basket'
import { OrderTotals } from './basket/OrderTotals'
import { CategoryCard } from './CategoryCard'
import { Reward, RewardBasketItem, RewardPricePlan } from './reward'
import { RewardCategory } from './rewardCategory'

const plans = [
  new RewardPricePlan({ code: 'S', paymentVariant: 'S', points: 400, money: 7.99 }),
  new RewardPricePlan({ code: 'D', paymentVariant: 'D', points: 500, maxPoints: 2500, money: 0, maxMoney: 20 }),
]
const reward = () =>
  new Reward({
    code: 'BOTTLE',
    name: 'Trinkflasche 750 ml',
    pricePlans: plans,
    basketItems: [new RewardBasketItem({ rewardCode: 'BOTTLE', pricePlanCode: 'S', quantity: 2 })],
  })
const totals = { points: 1200, pointTypes: null, moneyAmount: 13.48, moneyDiscount: 2.5 }

export default {
  'Category of rewards': (
    <CategoryCard category={new RewardCategory({ code: 'CAR', name: 'Rund ums Auto' })} open={() => {}} />
  ),
  'Prices to choose from': (
    <PriceChoice
      label="Preis"
      texts={{ divided: 'Individueller Preis', separator: '+' }}
      plans={plans}
      chosen={plans[1]!}
      given={{ D: 1500 }}
      choose={() => {}}
      give={() => {}}
      name="gallery_price_plan"
      about="Reward price plan"
    />
  ),
  'Line of the basket': linesOf([reward()]).map((line) => (
    <BasketLineCard key={line.reward.code} line={line}>
      <ValueStepper value={2} min={1} max={9} onChange={() => {}} name="gallery_stepper" />
    </BasketLineCard>
  )),
  'What an order costs': <OrderTotals of="basket" totals={totals} busy={false} refusal={null} />,
} satisfies Examples
