import { services } from '../../../core/services'
import { type AtPumpState, returnedAmount } from '../../refueling/atPumpStates'
import {
  type AtPumpRow,
  AtPumpStatusModel,
  atPumpStatusScreen,
  failure,
  money,
} from '../../refueling/atPumpStatusScreen'
import type { Refueling } from '../../refueling/refueling'
import { ExtSurveysService } from '../../surveys/extSurveysService'
import { ExtSessionTrackingService } from '../requests/sessionTracking'

class ExtRefuelingAtPumpStatusScreenModel extends AtPumpStatusModel {
  /** The set-up has told it already. */
  #isLocated = this.args.startedFromSetup

  protected override took({ location }: Refueling) {
    if (this.#isLocated || !location) return
    this.#isLocated = true
    services.get(ExtSessionTrackingService).updateLocation(location)
  }

  protected override end(refueling: Refueling) {
    super.end(refueling)
    if (refueling.status === 'FINISHED')
      services.find(ExtSurveysService)?.suggestSatisfactionSurvey(refueling.location ?? undefined, 5000)
  }
}

const texts = 'ext.refueling.at_pump.status'
const logo = 'ext/refueling_logo'
const notYet = { text: `${texts}.pump_warning`, look: 'warning' } as const
const now = { text: `${texts}.pump_confirmation`, look: 'done' } as const

const buttons = (words: 'aborted' | 'failed' | 'finished') =>
  [
    { name: 'close_button', label: `${texts}.${words}.close`, onClick: (model) => model.goHome() },
    { name: 'details_button', label: `${texts}.${words}.details`, onClick: (model) => model.showDetails() },
  ] satisfies AtPumpRow['buttons']

const failed = { own: 'failed', reserved: `${texts}.failed.reserved`, buttons: buttons('failed') } as const

const rows: Record<AtPumpState, AtPumpRow> = {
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
    buttons: buttons('finished'),
  },
  refuelingPumpUnavailable: {
    picture: { animation: 'core/error_small' },
    title: `${texts}.pump_unavailable.title`,
    message: `${texts}.pump_unavailable.message`,
    buttons: buttons('failed'),
  },
  refuelingFailed: failure(texts, failed),
  refuelingCancelled: failure(texts, { ...failed, own: 'cancelled', reserved: `${texts}.cancelled.reserved` }),
  refuelingAborted: failure(texts, {
    own: 'aborted',
    reserved: `${texts}.finished.reserved`,
    buttons: buttons('aborted'),
  }),
  refuelingAwaitingOfflineCapture: failure(texts, { ...failed, own: 'awaiting_offline_capture' }),
}

export const ExtRefuelingAtPumpStatusScreen = atPumpStatusScreen(
  (args) => new ExtRefuelingAtPumpStatusScreenModel(args),
  rows,
)
