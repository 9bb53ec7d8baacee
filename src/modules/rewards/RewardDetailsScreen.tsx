import { formatDate } from '../../core/format/dates'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { DetailCard } from '../../core/ui/DetailCard'
import { ExpandablePanel } from '../../core/ui/ExpandablePanel'
import { PriceChoice } from '../../core/ui/fields/PriceChoice'
import { HtmlContentView } from '../../core/ui/html/HtmlContentView'
import { Carousel } from '../../core/ui/lists/Carousel'
import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import { SectionHeading } from '../../core/ui/SectionHeading'
import { DetailPage } from '../../core/ui/screens/DetailPage'
import { defineScreen } from '../../core/ui/screens/screen'
import { TagChip } from '../../core/ui/TagChip'
import { RewardCard } from './RewardCard'
import styles from './RewardDetailsScreen.module.css'
import { RewardDetailsScreenModel } from './rewardDetailsModel'
import { rewardsBasket } from './routes'
import { WishlistButton } from './WishlistButton'

interface Props {
  model: RewardDetailsScreenModel
}

function RewardDetails({ model }: Props) {
  const reward = model.reward!
  const { name, imageId, largeImageIds, endDate, description, tags } = reward
  const categories = reward.categoryNames(Number.POSITIVE_INFINITY)
  const pictures = largeImageIds.length ? largeImageIds : [imageId]
  return (
    <DetailPage
      title={name}
      pictures={pictures.map((file) => <RemoteImage key={file} file={file} />)}
      actions={<WishlistButton reward={reward} name="wishlist_button" view="like_button" place="details" />}
    >
      <DetailCard
        title={name}
        subtitle={categories}
        date={endDate && `${t('rewards.details.end_date')}${formatDate(endDate)}`}
      >
        <Notices model={model} />
        {model.plans.length > 0 && <Prices model={model} />}
        {description && <HtmlContentView html={description} className={styles.text} />}
      </DetailCard>
      {tags && tags.length > 0 && (
        <ExpandablePanel title={t('rewards.details.tags.title')} name="tags_button">
          <div className={styles.tags}>
            {tags.map(({ code }) => (
              <TagChip key={code}>{code}</TagChip>
            ))}
          </div>
        </ExpandablePanel>
      )}
      {model.related.length > 0 && (
        <section>
          <SectionHeading>{t('rewards.details.related_rewards.title')}</SectionHeading>
          <Carousel
            label={t('rewards.details.related_rewards.title')}
            items={model.related}
            id={({ code }) => code}
            share="half"
          >
            {(one) => <RewardCard reward={one} categories={2} name="related_rewards_item" />}
          </Carousel>
        </section>
      )}
    </DetailPage>
  )
}

/** What keeps the reward out of the basket, or comes with it. */
function Notices({ model: { isPosOnly, hasBasketConflict, lottery } }: Props) {
  return (
    <>
      {isPosOnly ? (
        <p className={styles.notice}>{t('rewards.details.available_pos_only')}</p>
      ) : (
        hasBasketConflict && (
          <p className={styles.notice}>
            <strong>{t('rewards.details.unavailable_basket_delivery.title')}</strong>
            {t('rewards.details.unavailable_basket_delivery.message')}
          </p>
        )
      )}
      {lottery && (
        <p className={styles.notice}>
          {t('rewards.details.related_lottery', {
            lottery: lottery.name ?? '',
            prize: lottery.prizes?.[0]?.name ?? '',
          })}
        </p>
      )}
    </>
  )
}

function Prices({ model }: Props) {
  const { balance } = model
  return (
    <PriceChoice
      label={t('points.operations.price_plan.title')}
      texts={{ divided: t('rewards.details.custom_price'), separator: t('rewards.details.custom_price_separator') }}
      plans={model.plans}
      chosen={model.plan}
      given={model.given}
      choose={(plan) => model.choose(plan)}
      give={(plan, points) => model.give(plan, points)}
      shortcut={(plan) =>
        balance && (
          <Button
            look="text"
            small
            name="reward_price_plan_balance_button"
            disabled={!model.isAvailable}
            onClick={() => model.give(plan, balance.totalPointsBalance ?? 0)}
          >
            {t('rewards.details.custom_price_balance')}
          </Button>
        )
      }
      disabled={!model.isAvailable}
      name="reward_price_plan"
      about="Reward price plan"
    />
  )
}

function NextStep({ model }: Props) {
  if (model.canAddToBasket)
    return (
      <Button name="order_button" disabled={model.actionInProgress} onClick={() => model.addToBasket()}>
        {t('rewards.details.basket_add')}
      </Button>
    )
  if (model.isPosOnly || !model.hasBasketConflict) return null
  return (
    <Button name="basket_button" onClick={() => services.get(NavigationService).pushNamed(rewardsBasket)}>
      {t('rewards.details.unavailable_basket_delivery.action')}
    </Button>
  )
}

export const RewardDetailsScreen = defineScreen({
  model: (args: { rewardCode: string }) => new RewardDetailsScreenModel(args),
  title: 'rewards.list.title',
  public: true,
  kind: 'detail',
  body: RewardDetails,
  panel: NextStep,
})
