import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { transactionDetails } from '../transactions/routes'
import { type AtPumpState, returnedAmount } from './atPumpStates'
import { type AtPumpRow, AtPumpStatusModel, atPumpStatusScreen, failure, money } from './atPumpStatusScreen'

const texts = 'refueling.at_pump.status'
const pump = 'refueling/refueling_ready'
const payment = 'refueling/payment_processing'
const success = { animation: 'core/success_small' } as const

const buttons = (words: 'aborted' | 'cancelled' | 'failed' | 'finished') =>
  [
    { name: 'close_button', label: `${texts}.${words}.close`, onClick: (model) => model.goHome() },
    {
      name: 'details_button',
      label: `${texts}.${words}.details`,
      isOffered: ({ refueling }) => !!refueling?.loyaltyTransactionId,
      onClick: (model) => model.showDetails(),
    },
  ] satisfies AtPumpRow['buttons']

const outcome = (own: 'aborted' | 'cancelled' | 'failed') =>
  failure(texts, { own, reserved: `${texts}.${own}.reserved`, buttons: buttons(own) })

/** Without a booking there is nothing more to say of it. */
class RefuelingAtPumpStatusScreenModel extends AtPumpStatusModel {
  override showDetails() {
    const transactionId = this.refueling!.loyaltyTransactionId!
    return services.get(NavigationService).pushNamed(transactionDetails, { transactionId })
  }
}

const rows: Record<AtPumpState, AtPumpRow> = {
  refuelingLoading: { picture: pump, title: `${texts}.pump_reserved.title`, progress: true },
  refuelingPumpReserved: {
    picture: pump,
    title: `${texts}.pump_reserved.title`,
    message: `${texts}.pump_reserved.message`,
    progress: true,
  },
  refuelingBankAsks: {
    picture: payment,
    title: 'payments.bank.title',
    message: 'payments.bank.message',
    buttons: [{ name: 'bank_button', label: 'payments.bank.open', onClick: (model) => model.authorize() }],
  },
  refuelingPaymentAuthorization: {
    picture: payment,
    title: `${texts}.payment_authorization.title`,
    message: `${texts}.payment_authorization.message`,
    progress: `${texts}.payment_authorization.progress`,
  },
  refuelingPaymentAuthorizationCompleted: {
    picture: success,
    title: `${texts}.payment_authorization_completed.title`,
    message: `${texts}.payment_authorization_completed.message`,
    progress: `${texts}.payment_authorization_completed.progress`,
  },
  refuelingPumpReady: {
    picture: pump,
    title: `${texts}.pump_ready.title`,
    message: `${texts}.pump_ready.message`,
    progress: true,
  },
  refuelingPumpInProgress: {
    picture: pump,
    title: `${texts}.pump_busy.title`,
    message: `${texts}.pump_busy.message`,
    progress: true,
  },
  refuelingPaymentCapture: {
    picture: payment,
    title: `${texts}.payment_capture.title`,
    message: `${texts}.payment_capture.message`,
    progress: `${texts}.payment_capture.progress`,
  },
  refuelingPaymentCompleted: {
    picture: success,
    title: `${texts}.payment_completed.title`,
    message: `${texts}.payment_completed.message`,
    progress: true,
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
            [`${texts}.finished.discount`, refueling.moneyDiscount],
            [`${texts}.finished.returned`, returnedAmount(refueling)],
          ])
        : [],
    buttons: buttons('finished'),
  },
  refuelingPumpUnavailable: outcome('failed'),
  refuelingFailed: outcome('failed'),
  refuelingCancelled: outcome('cancelled'),
  refuelingAborted: outcome('aborted'),
  refuelingAwaitingOfflineCapture: failure(texts, {
    own: 'awaiting_offline_capture',
    reserved: `${texts}.aborted.reserved`,
    buttons: buttons('aborted'),
  }),
}

/** The platform's form of it. */
export const RefuelingAtPumpStatusScreen = atPumpStatusScreen(
  (args) => new RefuelingAtPumpStatusScreenModel(args),
  rows,
)
