import { checkMember } from '../../../core/navigation/checkMember'
import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import { ValueStepper } from '../../../core/ui/fields/ValueStepper'
import { IconButton } from '../../../core/ui/IconButton'
import { LinkSentence } from '../../../core/ui/LinkSentence'
import { ItemList } from '../../../core/ui/lists/ItemList'
import { SwipeableRow } from '../../../core/ui/SwipeableRow'
import { StateView } from '../../../core/ui/screens/StateView'
import { defineScreen } from '../../../core/ui/screens/screen'
import { tapsAbout } from '../../../core/ui/screens/tapsAbout'
import { mainMenuRewards, rewardsBasketSummary } from '../routes'
import { BasketLineCard } from './BasketLineCard'
import { BasketPanel } from './BasketPanel'
import styles from './BasketScreen.module.css'
import { lineKey, mostOfOne } from './basket'
import { BasketScreenModel } from './basketScreenModel'

const navigation = () => services.get(NavigationService)

const Basket = ({ model }: { model: BasketScreenModel }) =>
  model.lines.length ? (
    <div className={styles.list}>
      <ItemList items={model.lines} id={({ item }) => lineKey(item)} gap={12} rowHeight={120}>
        {(line) => (
          <SwipeableRow
            label={line.reward.name}
            actions={[
              {
                icon: 'core/delete_icon',
                text: t('rewards.basket.remove'),
                name: 'reward_basket_item_delete_action',
                destructive: true,
                run: () => model.remove(line),
              },
            ]}
          >
            <BasketLineCard line={line}>
              <div className={styles.choice} {...tapsAbout('Reward price plan', line.plan.code ?? '')}>
                <ValueStepper
                  label={line.reward.name}
                  value={line.item.quantity}
                  min={1}
                  max={mostOfOne}
                  onChange={(quantity) => model.changeQuantity(line, quantity)}
                  name="reward_basket_value_stepper"
                />
                <IconButton
                  icon="core/delete_icon"
                  label={`${t('rewards.basket.remove')}: ${line.reward.name}`}
                  name="delete_button"
                  onClick={() => model.remove(line)}
                />
              </div>
            </BasketLineCard>
          </SwipeableRow>
        )}
      </ItemList>
    </div>
  ) : (
    <EmptyBasket />
  )

const showRewards = () => navigation().pushNamed(mainMenuRewards)

export const EmptyBasket = () => (
  <StateView
    data-key="rewards_basket_screen_empty_widget"
    picture="rewards/empty_large"
    message={<LinkSentence text="rewards.basket.empty" apart name="rewards_link" onLink={showRewards} />}
  >
    <Button name="rewards_button" onClick={showRewards}>
      {t('rewards.basket.empty.link')}
    </Button>
  </StateView>
)

function NextStep({ model }: { model: BasketScreenModel }) {
  const next = () => checkMember(t('rewards.basket.guest')) && navigation().pushNamed(rewardsBasketSummary)
  return (
    <BasketPanel model={model} of="basket">
      <Button name="next_button" busy={model.isPricing || model.isOrdering} onClick={next}>
        {t('rewards.basket.next')}
      </Button>
    </BasketPanel>
  )
}

export const BasketScreen = defineScreen({
  model: () => new BasketScreenModel(),
  title: ({ lines }) => t('rewards.basket.title_count', { count: lines.length }),
  titleAtOnce: 'rewards.basket.title',
  public: true,
  body: Basket,
  panel: NextStep,
})
