import { formatMoney } from '../../../core/format/money'
import { services } from '../../../core/services'
import { type TextKey, t } from '../../../core/translations/texts'
import { type Status, type StatusButton, statusScreen } from '../../../core/ui/screens/statusScreen'
import { type AtPumpState, atPumpState, paymentFailure, returnedAmount } from '../../refueling/atPumpStates'
import type { Refueling } from '../../refueling/refueling'
import { RefuelingStatusModel } from '../../refueling/refuelingStatusModel'
import type { RefuelingStatusArguments } from '../../refueling/routes'
import { ExtSurveysService } from '../../surveys/extSurveysService'
import { ExtSessionTrackingService } from '../requests/sessionTracking'

export class ExtRefuelingAtPumpStatusScreenModel extends RefuelingStatusModel {
  protected readonly type = 'PREPAYMENT'
  protected readonly ends = ['FINISHED', 'FAILED', 'ABORTED', 'CANCELLED', 'AWAITING_OFFLINE_CAPTURE']
  /** The set-up has told it already. */
  #isLocated = this.args.startedFromSetup

  get state() {
    return atPumpState(this.refueling)
  }

  protected override took({ location }: Refueling) {
    if (this.#isLocated || !location) return
    this.#isLocated = true
    services.get(ExtSessionTrackingService).updateLocation(location)
  }

  protected override end(refueling: Refueling) {
    super.end(refueling)
    if (refueling.status === 'FINISHED')
      services.find(ExtSurveysService)?.suggestSatisfactionSurvey(refueling.location ?? undefined)
  }
}

type Model = ExtRefuelingAtPumpStatusScreenModel
type Row = Omit<Status<Model>, 'test'>

const texts = 'ext.refueling.at_pump.status'
const logo = 'ext/refueling_logo'
const notYet = { text: `${texts}.pump_warning`, look: 'warning' } as const
const now = { text: `${texts}.pump_confirmation`, look: 'done' } as const

/** What shows, of amounts in cents. */
const money = ({ currency }: Refueling, rows: readonly (readonly [TextKey, number | null])[]) =>
  rows.flatMap(([label, amount]): readonly (readonly [string, string])[] =>
    amount === null ? [] : [[t(label), formatMoney(amount / 100, { currency })]],
  )

const buttons = (close: TextKey, details: TextKey): readonly StatusButton<Model>[] => [
  { name: 'close_button', label: close, onClick: (model) => model.goHome() },
  { name: 'details_button', label: details, onClick: (model) => model.showDetails() },
]

/** It has ended without fuel, or without money. */
const failure = (
  own: 'aborted' | 'cancelled' | 'failed' | 'awaiting_offline_capture',
  words: 'aborted' | 'failed' = 'failed',
  reserved: TextKey = `${texts}.failed.reserved`,
): Row => {
  const key = ({ refueling }: Model) =>
    (own !== 'awaiting_offline_capture' && refueling && paymentFailure(refueling)) || own
  return {
    picture: { animation: 'core/error_small' },
    title: (model) => t(`${texts}.${key(model)}.title`),
    message: (model) => t(`${texts}.${key(model)}.message`),
    rows: ({ refueling }) =>
      refueling && paymentFailure(refueling) !== 'payment_authorization_failed'
        ? money(refueling, [[reserved, refueling.amount]])
        : [],
    buttons: buttons(`${texts}.${words}.close`, `${texts}.${words}.details`),
  }
}

const rows: Record<AtPumpState, Row> = {
  refuelingLoading: {
    picture: logo,
    notice: notYet,
    title: `${texts}.pump_reserved.progress`,
    progress: true,
  },
  refuelingPumpReserved: {
    picture: logo,
    notice: notYet,
    title: `${texts}.pump_reserved.title`,
    message: `${texts}.pump_reserved.message`,
    progress: `${texts}.pump_reserved.progress`,
  },
  refuelingBankAsks: {
    picture: logo,
    notice: notYet,
    title: 'payments.bank.title',
    message: 'payments.bank.message',
    buttons: [{ name: 'bank_button', label: 'payments.bank.open', onClick: (model) => model.authorize() }],
  },
  refuelingPaymentAuthorization: {
    picture: logo,
    notice: notYet,
    title: `${texts}.payment_authorization.title`,
    message: `${texts}.payment_authorization.message`,
    progress: `${texts}.payment_authorization.progress`,
  },
  refuelingPaymentAuthorizationCompleted: {
    picture: logo,
    notice: notYet,
    title: `${texts}.payment_authorization_completed.title`,
    message: `${texts}.payment_authorization_completed.message`,
    progress: `${texts}.payment_authorization_completed.progress`,
  },
  refuelingPumpReady: {
    picture: { animation: 'ext/refueling', size: 358, plays: 'never' },
    notice: now,
    title: `${texts}.pump_ready.title`,
    message: `${texts}.pump_ready.message`,
    progress: true,
  },
  refuelingPumpInProgress: {
    picture: { animation: 'ext/refueling', size: 358, plays: 'on' },
    notice: { ...now, isHidden: true },
    title: `${texts}.pump_busy.title`,
    message: `${texts}.pump_busy.message`,
    progress: true,
  },
  refuelingPaymentCapture: {
    picture: logo,
    title: `${texts}.payment_capture.title`,
    message: `${texts}.payment_capture.message`,
    progress: `${texts}.payment_capture.progress`,
  },
  refuelingPaymentCompleted: {
    picture: logo,
    title: `${texts}.payment_completed.title`,
    message: `${texts}.payment_completed.message`,
    progress: `${texts}.payment_completed.progress`,
  },
  refuelingFinished: {
    picture: 'refueling/status_success',
    title: `${texts}.finished.title`,
    message: `${texts}.finished.message`,
    rows: ({ refueling }) =>
      refueling
        ? money(refueling, [
            [`${texts}.finished.reserved`, refueling.amount],
            [`${texts}.finished.total`, refueling.finalAmount],
            [`${texts}.finished.discount`, refueling.moneyDiscount || null],
            [`${texts}.finished.refunded`, returnedAmount(refueling)],
          ])
        : [],
    buttons: buttons(`${texts}.finished.close`, `${texts}.finished.details`),
  },
  refuelingPumpUnavailable: {
    picture: { animation: 'core/error_small' },
    title: `${texts}.pump_unavailable.title`,
    message: `${texts}.pump_unavailable.message`,
    buttons: buttons(`${texts}.failed.close`, `${texts}.failed.details`),
  },
  refuelingFailed: failure('failed'),
  refuelingCancelled: failure('cancelled', 'failed', `${texts}.cancelled.reserved`),
  refuelingAborted: failure('aborted', 'aborted', `${texts}.finished.reserved`),
  refuelingAwaitingOfflineCapture: failure('awaiting_offline_capture'),
}

export const ExtRefuelingAtPumpStatusScreen = statusScreen<Model, RefuelingStatusArguments>({
  model: (args) => new ExtRefuelingAtPumpStatusScreenModel(args),
  states: (Object.keys(rows) as AtPumpState[]).map((state) => ({
    test: (model) => model.state === state,
    ...rows[state],
  })),
})
