import { firstValueFrom } from 'rxjs'
import { formatPointsNumber } from '../../core/format/points'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Card } from '../../core/ui/Card'
import { PickerSkeleton } from '../../core/ui/pickers/PickerSkeleton'
import { Icon } from '../../core/ui/pictures/Icon'
import { StateView } from '../../core/ui/screens/StateView'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import { defineSheet } from '../../core/ui/screens/sheet'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import { PointsRepository } from '../points/pointsRepository'
import { RewardInquiryCard } from './RewardInquiryCard'
import type { RewardInquiryOption } from './rewardInquiry'
import styles from './rewardInquiryChooseSheet.module.css'
import { RewardsRepository } from './rewardsRepository'
import type { RewardInquiryChooseArguments } from './routes'

export class RewardInquiryChooseSheetModel extends VyrScreenModel {
  options: readonly RewardInquiryOption[] = []
  chosenCode: string | undefined
  balance = 0
  readonly #args: RewardInquiryChooseArguments

  constructor(args: RewardInquiryChooseArguments) {
    super()
    this.#args = args
    this.chosenCode = args.chosenCode
  }

  override async load() {
    const [balance, options] = await Promise.all([
      firstValueFrom(services.get(PointsRepository).watchBalance()),
      services.get(RewardsRepository).inquireRewards(this.#args, { simulate: true }),
    ])
    this.balance = balance?.totalPointsBalance ?? 0
    this.options = options
  }

  get chosen() {
    return this.options.find(({ code }) => code === this.chosenCode) ?? null
  }

  isAffordable({ points }: RewardInquiryOption) {
    return points !== null && points <= this.balance
  }

  /** A second tap takes the choice back. */
  tap(option: RewardInquiryOption) {
    const isChosen = option === this.chosen
    if (!isChosen && !this.isAffordable(option)) return
    this.chosenCode = isChosen ? undefined : option.code
    this.changed()
  }
}

function Balance({ model }: { model: RewardInquiryChooseSheetModel }) {
  const enough = model.options.some((option) => model.isAffordable(option))
  const words = `ext.rewards.inquiry.choose.${enough ? 'points' : 'insufficient_points'}` as const
  return (
    <p className={styles.balance}>
      <Icon name="core/information_icon" />
      <span>
        {t(`${words}.prefix`)}
        <strong>{formatPointsNumber(model.balance)}</strong>
        {t(`${words}.suffix`)}
      </span>
    </p>
  )
}

export const rewardInquiryChooseSheet = defineSheet<
  RewardInquiryChooseArguments,
  RewardInquiryOption | null,
  RewardInquiryChooseSheetModel
>({
  model: (args) => new RewardInquiryChooseSheetModel(args),
  title: () => t('ext.rewards.inquiry.choose.title'),
  done: (model, close) => ({
    label: t('ext.rewards.inquiry.choose.done'),
    enabled: !model.busy && !model.error,
    run: () => close(model.chosen),
  }),
  loading: () => <PickerSkeleton picture={[100, 100]} />,
  body: ({ model }) =>
    model.options.length ? (
      <>
        <Balance model={model} />
        <ul className={styles.list} data-key="reward_inquiry_choose_sheet_list">
          {model.options.map((option) => (
            <li key={option.code}>
              <Card
                name="reward_inquiry_item_tap"
                data-key="reward_inquiry_item_tap_gesture"
                className={styles.card}
                aria-pressed={option === model.chosen}
                aria-disabled={!model.isAffordable(option)}
                onClick={() => model.tap(option)}
                {...tapsAbout('Reward inquiry', option.code)}
              >
                <RewardInquiryCard option={option} selected={option === model.chosen} />
              </Card>
            </li>
          ))}
        </ul>
      </>
    ) : (
      <StateView
        data-key="reward_inquiry_choose_sheet_empty_widget"
        picture="core/empty_large"
        message={t('ext.rewards.inquiry.choose.empty')}
      />
    ),
})
