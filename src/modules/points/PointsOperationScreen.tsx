import { isRefusal } from '../../core/errors'
import { formatPrice } from '../../core/format/price'
import { CharityOrganizationPickerField } from '../../core/reference/pickers/fields'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { Card } from '../../core/ui/Card'
import { FormView } from '../../core/ui/fields/FormView'
import { TextField } from '../../core/ui/fields/TextField'
import { Price } from '../../core/ui/Price'
import { ProgressBar } from '../../core/ui/ProgressBar'
import { errorText } from '../../core/ui/screens/errorText'
import { StateView } from '../../core/ui/screens/StateView'
import { defineScreen } from '../../core/ui/screens/screen'
import { useChanges } from '../../core/ui/useChanges'
import { PaymentMethodButton } from '../payments/PaymentMethodButton'
import { PaymentMethodSelectorCard } from '../payments/PaymentMethodSelectorCard'
import { PackageCard } from './PackageCard'
import styles from './PointsOperationScreen.module.css'
import { PriceOptions } from './PriceOptions'
import { pointsOf, totalsOf } from './packageSelection'
import type { OperationType } from './pointsOperation'
import { PointsOperationScreenModel } from './pointsOperationModel'

interface Props {
  model: PointsOperationScreenModel
}

function StepHead({ model: { step, progress, balance } }: Props) {
  const title = t(`points.operations.steps.${step}`)
  return (
    <div className={styles.head}>
      <h2>{title}</h2>
      <ProgressBar ratio={progress} label={title} />
      <p>
        {t('points.operations.balance')} <Price parts={[{ points: balance?.totalPointsBalance ?? 0 }]} />
      </p>
    </div>
  )
}

const Nothing = () => <StateView picture="points/empty_large" message={t('points.operations.empty_packages')} />

function PointsStep({ model }: Props) {
  const { type, name, selections } = model
  if (!selections.length) return <Nothing />
  return (
    <FormView form={model.form} className={styles.cards}>
      {type === 'T' && (
        <Card className={styles.card}>
          <h2>{t('points.operations.recipient.title')}</h2>
          <p>{t('points.operations.recipient.message')}</p>
          <TextField
            kind="digits"
            maxLength={30}
            label={t('points.operations.recipient.identifier')}
            data-key="points_operation_points_step_recipient_identifier_field"
            field={model.recipient}
          />
        </Card>
      )}
      {type === 'C' && (
        <Card className={styles.card}>
          <h2>{t('points.operations.charity.title')}</h2>
          <p>{t('points.operations.charity.message')}</p>
          <CharityOrganizationPickerField
            data-key="points_operation_points_step_charity_organization_field"
            label={t('points.operations.charity.charity')}
            field={model.charity}
          />
        </Card>
      )}
      <Card className={styles.card}>
        <h2>{t('points.operations.package.title')}</h2>
        <p>{t(`points.operations.${name}.package_info`)}</p>
        <ul>
          {selections.map((selection) => (
            <PackageCard
              key={selection.offer.code}
              selection={selection}
              onQuantity={(quantity) => model.choose(selection.offer.code, { quantity })}
            />
          ))}
        </ul>
      </Card>
    </FormView>
  )
}

function PricePlanStep({ model }: Props) {
  if (!model.taken.length) return <Nothing />
  return (
    <div className={styles.cards}>
      <Card className={styles.card}>
        <h2>{t('points.operations.price_plan.title')}</h2>
        <p>{t('points.operations.price_plan.message')}</p>
        <ul>
          {model.taken.map((selection) => {
            const { code } = selection.offer
            return (
              <PackageCard key={code} selection={selection} onQuantity={(quantity) => model.choose(code, { quantity })}>
                <PriceOptions selection={selection} choose={(...choice) => model.choose(code, ...choice)} />
              </PackageCard>
            )
          })}
        </ul>
      </Card>
    </div>
  )
}

function SummaryStep({ model }: Props) {
  const { type, recipient, charity, taken } = model
  if (!taken.length) return <Nothing />
  return (
    <div className={styles.cards}>
      {(type === 'T' || type === 'C') && (
        <Card className={styles.card}>
          <h2>{t('points.operations.recipient.title')}</h2>
          <p>{t(type === 'T' ? 'points.operations.recipient.identifier' : 'points.operations.charity.charity')}</p>
          <strong>{type === 'T' ? recipient.value : charity.value?.charityName}</strong>
        </Card>
      )}
      <Card className={styles.card}>
        <h2>{t('points.operations.package.title')}</h2>
        <ul>
          {taken.map((selection) => (
            <PackageCard key={selection.offer.code} selection={selection} />
          ))}
        </ul>
      </Card>
      {model.needsMoney && <PaymentMethodSelectorCard choice={model.payment} name="payment_button" />}
    </div>
  )
}

const steps = { points: PointsStep, price_plan: PricePlanStep, summary: SummaryStep }

const Row = ({ label, value }: { label: string | null; value: string }) => (
  <div>
    <dt>{label}</dt>
    <dd>{value}</dd>
  </div>
)

function Panel({ model }: Props) {
  const { step, isLast, taken, outcome, refusal, simulating, name } = model
  // Who gets the points counts too.
  useChanges(model.form)
  return (
    <>
      {refusal !== null && (
        <p role="alert" className={styles.refusal}>
          {errorText(refusal)}
        </p>
      )}
      {taken.length > 0 && (
        <dl className={styles.sums}>
          {step === 'price_plan' &&
            taken.length > 1 &&
            taken.map((selection) => (
              <Row
                key={selection.offer.code}
                label={selection.offer.name}
                value={formatPrice([pointsOf({ ...selection, quantity: 1 })], { quantity: selection.quantity })}
              />
            ))}
          {!isLast && <Row label={t('points.operations.package.title')} value={formatPrice(totalsOf(taken))} />}
          {outcome && <Row label={t('points.operations.total')} value={formatPrice(model.price)} />}
        </dl>
      )}
      {refusal === null ? (
        <PaymentMethodButton
          method={isLast && model.needsMoney ? model.payment.field.value : null}
          name="next_button"
          view={isLast ? 'pay_button' : undefined}
          busy={simulating || model.payment.isChecking}
          incomplete={!model.canGoOn}
          onClick={() => model.next()}
        >
          {t(isLast ? `points.operations.${name}.action` : 'points.operations.next')}
        </PaymentMethodButton>
      ) : (
        // What is refused stays so until he changes it.
        !isRefusal(refusal) && (
          <Button name="retry_button" onClick={() => model.simulate()}>
            {t('core.common.try_again')}
          </Button>
        )
      )}
    </>
  )
}

export const PointsOperationScreen = defineScreen({
  model: (args: { type: OperationType }) => new PointsOperationScreenModel(args),
  title: ({ name }) => t(`points.operations.${name}.title`),
  titleAtOnce: true,
  top: StepHead,
  body: ({ model }) => {
    const Step = steps[model.step]
    return <Step model={model} />
  },
  panel: Panel,
})
