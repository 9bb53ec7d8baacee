import { map } from 'rxjs'
import { repetitionOf } from '../../core/changes/spend'
import { showErrorDialog, showQuestion, showSuccessSheet } from '../../core/dialogs/dialogs'
import { formatDate } from '../../core/format/dates'
import { formatNumber } from '../../core/format/numbers'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { Card } from '../../core/ui/Card'
import { DetailCard } from '../../core/ui/DetailCard'
import { DoneNote } from '../../core/ui/DoneNote'
import { ValueStepper } from '../../core/ui/fields/ValueStepper'
import { HtmlContentView } from '../../core/ui/html/HtmlContentView'
import { Icon } from '../../core/ui/pictures/Icon'
import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import { DetailPage } from '../../core/ui/screens/DetailPage'
import { RecordScreenModel } from '../../core/ui/screens/recordScreenModel'
import { defineScreen } from '../../core/ui/screens/screen'
import { useViewKey } from '../../core/ui/viewKey'
import styles from './BenefitDetailsScreen.module.css'
import { type Benefit, type BenefitPool, type ChosenBenefit, isLimitReached } from './benefitPool'
import { BenefitsRepository } from './benefitsRepository'

interface Arguments {
  benefitPoolDefinitionId: number
  rewardCode: string
}

interface Offered {
  pool: BenefitPool
  benefit: Benefit
}

class BenefitDetailsScreenModel extends RecordScreenModel<Offered, string> {
  count = 1

  constructor({ benefitPoolDefinitionId, rewardCode }: Arguments) {
    const find = (pools: readonly BenefitPool[]) => {
      const pool = pools.find((one) => one.benefitPoolDefinitionId === benefitPoolDefinitionId)
      const benefit = pool?.benefits.find((one) => one.rewardCode === rewardCode)
      return pool && benefit ? { pool, benefit } : null
    }
    super({
      type: 'Benefit pool reward',
      key: rewardCode,
      watch: () => services.get(BenefitsRepository).watchPools().pipe(map(find)),
      refresh: () => services.get(BenefitsRepository).refreshPools(),
    })
  }

  /** Back to the list, which tells. */
  protected override async leadAway() {
    await services.get(NavigationService).back()
  }

  setCount(count: number) {
    this.count = count
    this.changed()
  }

  async select() {
    const { benefitPoolId, benefitPoolCode } = this.record!.pool
    const request = {
      rewardCode: this.key,
      benefitPoolCode: benefitPoolCode ?? '',
      benefitPoolId,
      count: this.count,
    }
    let repetition: unknown
    const isChosen = await this.act(async () => {
      repetition = await repetitionOf(await services.get(BenefitsRepository).choose(request))
    })
    if (repetition) showErrorDialog(repetition)
    else if (isChosen) showSuccessSheet(t('benefits.details.select.success'))
  }

  async cancel({ benefitId }: ChosenBenefit) {
    if (benefitId === null) return
    const sure = await showQuestion({
      message: t('benefits.details.cancel.question.message', { benefitName: this.record?.benefit.rewardName ?? '' }),
      confirmLabel: t('benefits.details.cancel.question.yes'),
      cancelLabel: t('benefits.details.cancel.question.no'),
      destructive: true,
    })
    if (sure && (await this.act(() => services.get(BenefitsRepository).cancel(benefitId))))
      showSuccessSheet(t('benefits.details.cancel.success'))
  }
}

type Props = { model: BenefitDetailsScreenModel }

function available({ availableFrom, availableTo }: Benefit) {
  if (availableFrom && availableTo)
    return `${t('benefits.common.available')}${formatDate(availableFrom)} - ${formatDate(availableTo)}`
  if (availableFrom) return `${t('benefits.common.start_date')}${formatDate(availableFrom)}`
  return availableTo && `${t('benefits.common.use_before')} ${formatDate(availableTo)}`
}

const Choice = ({ model, choice }: Props & { choice: ChosenBenefit }) => (
  <div className={styles.choice}>
    <p>
      <span>{choice.endDate && `${t('benefits.common.use_before')} ${formatDate(choice.endDate)}`}</span>
      <span className={styles.done}>
        <Icon name="core/check_small" size={18} />
        {t('benefits.common.active')}
      </span>
    </p>
    <Button name="cancel_button" look="outlined" disabled={model.actionInProgress} onClick={() => model.cancel(choice)}>
      {t('benefits.details.cancel.action')}
    </Button>
  </div>
)

/** With nothing else to do there, the only choice stands in the panel. */
const choiceInPanel = ({ selectable, automaticallySelected, cancelable }: Benefit) =>
  !selectable && !automaticallySelected && cancelable.length === 1 ? cancelable[0] : undefined

function BenefitDetails({ model }: Props) {
  const { pool, benefit } = model.record!
  return (
    <DetailPage
      title={benefit.rewardName}
      pictures={
        benefit.largeImageIds.length ? (
          benefit.largeImageIds.map((id) => <RemoteImage key={id} file={id} />)
        ) : (
          <RemoteImage file={benefit.imageId} />
        )
      }
    >
      <DetailCard title={benefit.rewardName} date={available(benefit)}>
        {benefit.rewardDescription && <HtmlContentView html={benefit.rewardDescription} />}
      </DetailCard>
      {isLimitReached(pool, benefit) && <p className={styles.limit}>{t('benefits.details.limit')}</p>}
      {!choiceInPanel(benefit) &&
        benefit.cancelable.map((choice) => (
          <Card key={choice.benefitId}>
            <Choice model={model} choice={choice} />
          </Card>
        ))}
    </DetailPage>
  )
}

function BenefitPanel({ model }: Props) {
  const { benefit } = model.record!
  const key = useViewKey('active_automatically_row')
  const choice = choiceInPanel(benefit)
  if (benefit.selectable)
    return (
      <>
        <div className={styles.select}>
          <strong>{t('benefits.details.select.title')}</strong>
          <span>{t('benefits.details.select.quantity')}</span>
          <ValueStepper
            name="select_stepper"
            value={model.count}
            min={1}
            max={10_000}
            onChange={(count) => model.setCount(count)}
          />
        </div>
        <Button name="select_button" disabled={model.actionInProgress} onClick={() => model.select()}>
          {t('benefits.details.select.action', { used: formatNumber(model.count) })}
        </Button>
      </>
    )
  if (benefit.automaticallySelected)
    return <DoneNote data-key={key}>{t('benefits.details.active_automatically')}</DoneNote>
  return choice && <Choice model={model} choice={choice} />
}

export const BenefitDetailsScreen = defineScreen({
  model: (args: Arguments) => new BenefitDetailsScreenModel(args),
  title: 'benefits.list.title',
  kind: 'detail',
  body: BenefitDetails,
  panel: BenefitPanel,
})
