import { lockOf, noteSpending } from '../../core/changes/spendingNotes'
import { formatMoney } from '../../core/format/money'
import { services } from '../../core/services'
import { type TextKey, t } from '../../core/translations/texts'
import { type Status, type StatusButton, statusScreen } from '../../core/ui/screens/statusScreen'
import { bankStatus } from '../payments/bankStatus'
import { type AtPumpState, atPumpState, isUsedUp, paymentFailure, returnedAmount } from './atPumpStates'
import type { Refueling } from './refueling'
import { RefuelingRepository } from './refuelingRepository'
import { RefuelingStatusModel } from './refuelingStatusModel'
import type { RefuelingStatusArguments } from './routes'
import { atPump, pageOf } from './runningRefueling'

/** Follows a refuelling at the pump. */
export class AtPumpStatusModel extends RefuelingStatusModel {
  protected readonly type = 'PREPAYMENT'
  protected readonly ends = ['FINISHED', 'FAILED', 'ABORTED', 'CANCELLED', 'UNCOMPLETED', 'AWAITING_OFFLINE_CAPTURE']

  /** If nobody has answered a release, this is what it has come to: the next one is another. */
  override load() {
    noteSpending(lockOf(atPump), null)
    return super.load()
  }

  /** His browser has sent the release again by itself: the pump refuses it, as it is free for him already. */
  protected override async goesOnAt({ transactionId, status, location, pumpNumber }: Refueling) {
    if (status !== 'FAILED') return null
    const running = await services
      .get(RefuelingRepository)
      .currentPending()
      .catch(() => null)
    if (!running || running.transactionId === transactionId) return null
    return running.locationCode === location && running.pumpNumber === pumpNumber ? pageOf(running) : null
  }

  get state() {
    return atPumpState(this.refueling)
  }

  get hasDetails() {
    return true
  }
}

type Row = Omit<Status<AtPumpStatusModel>, 'test'>
type Look = Pick<Row, 'picture' | 'size' | 'notice' | 'progress'>
/** Where an end has its words. */
type Words = 'failed' | 'cancelled' | 'aborted' | 'finished'
type Failure = 'failed' | 'cancelled' | 'aborted' | 'awaiting_offline_capture'

/** What tells the editions of the screen apart. */
interface Edition {
  model: (args: RefuelingStatusArguments) => AtPumpStatusModel
  texts: 'refueling.at_pump.status' | 'ext.refueling.at_pump.status'
  pumpNumber: TextKey
  /** While the member waits. */
  looks: Record<
    | 'pump_reserved'
    | 'payment_authorization'
    | 'payment_authorization_completed'
    | 'pump_ready'
    | 'pump_busy'
    | 'payment_capture'
    | 'payment_completed',
    Look
  >
  /** It has ended without fuel, or without money: which words stand at the amount set aside, and on the buttons. */
  failures: Record<Failure, { reserved: Words; buttons: Words }>
  /** Without it, this is a failure like others. */
  pumpUnavailable?: Pick<Row, 'title' | 'message'>
  finished: { returned: TextKey; showsNoDiscount: boolean }
}

function rowsOf({ texts, pumpNumber, looks, failures, pumpUnavailable, finished }: Edition): Record<AtPumpState, Row> {
  /** It may be another one than he stands at, such as where a second phone has released it. */
  const pump = ({ refueling }: AtPumpStatusModel): readonly (readonly [string, string])[] =>
    refueling?.pumpNumber == null ? [] : [[t(pumpNumber), String(refueling.pumpNumber)]]
  const step = (name: keyof typeof looks): Row => ({
    title: `${texts}.${name}.title`,
    message: `${texts}.${name}.message`,
    rows: pump,
    ...looks[name],
  })
  const buttons = (words: Words): readonly StatusButton<AtPumpStatusModel>[] => [
    {
      name: 'close_button',
      view: 'close_action_button',
      label: `${texts}.${words}.close`,
      onClick: (model) => model.goHome(),
    },
    {
      name: 'details_button',
      label: `${texts}.${words}.details`,
      isOffered: (model) => model.hasDetails,
      onClick: (model) => model.showDetails(),
    },
  ]
  /** Amounts in cents; what isn't known doesn't show. */
  const money =
    (amounts: (refueling: NonNullable<AtPumpStatusModel['refueling']>) => readonly [TextKey, number | null][]) =>
    ({ refueling }: AtPumpStatusModel) =>
      (refueling ? amounts(refueling) : []).flatMap(([label, amount]): readonly (readonly [string, string])[] =>
        amount === null ? [] : [[t(label), formatMoney(amount / 100, { currency: refueling!.currency })]],
      )
  const failed = { picture: 'refueling/status_error', size: 146, buttons: buttons('failed') } as const
  const failure = (own: Failure): Row => {
    const words = failures[own]
    const key = ({ refueling }: AtPumpStatusModel) =>
      (own !== 'awaiting_offline_capture' && refueling && paymentFailure(refueling)) || own
    return {
      ...failed,
      title: (model) => t(`${texts}.${key(model)}.title`),
      message: (model) => t(`${texts}.${key(model)}.message`),
      rows: money((refueling) =>
        paymentFailure(refueling) === 'payment_authorization_failed'
          ? []
          : [[`${texts}.${words.reserved}.reserved`, refueling.amount]],
      ),
      buttons: buttons(words.buttons),
    }
  }
  return {
    // Nobody knows yet whether he may lift the nozzle: he may have it in his hand.
    refuelingLoading: {
      picture: looks.pump_reserved.picture,
      notice: looks.pump_reserved.notice && { ...looks.pump_reserved.notice, isHidden: true },
      title: `${texts}.payment_capture.progress`,
      progress: true,
    },
    refuelingPumpReserved: step('pump_reserved'),
    refuelingPaymentAuthorization: step('payment_authorization'),
    refuelingPaymentAuthorizationCompleted: step('payment_authorization_completed'),
    refuelingPumpReady: step('pump_ready'),
    refuelingPumpInProgress: step('pump_busy'),
    refuelingPaymentCapture: step('payment_capture'),
    refuelingPaymentCompleted: step('payment_completed'),
    refuelingFinished: {
      picture: 'refueling/status_success',
      title: `${texts}.finished.title`,
      // It speaks of the rest that comes back.
      message: ({ refueling }) => (isUsedUp(refueling!) ? null : t(`${texts}.finished.message`)),
      rows: (model) => [
        ...pump(model),
        ...money((refueling) => [
          [`${texts}.finished.reserved`, refueling.amount],
          [`${texts}.finished.total`, refueling.finalAmount],
          [
            `${texts}.finished.discount`,
            refueling.moneyDiscount || (finished.showsNoDiscount ? refueling.moneyDiscount : null),
          ],
          [finished.returned, returnedAmount(refueling)],
        ])(model),
      ],
      buttons: buttons('finished'),
    },
    refuelingPumpUnavailable: pumpUnavailable ? { ...failed, ...pumpUnavailable } : failure('failed'),
    refuelingFailed: failure('failed'),
    refuelingCancelled: failure('cancelled'),
    refuelingAborted: failure('aborted'),
    refuelingAwaitingOfflineCapture: failure('awaiting_offline_capture'),
  }
}

/** Shows what the pump and the bank do. */
export function atPumpStatusScreen(edition: Edition) {
  const rows = rowsOf(edition)
  return statusScreen<AtPumpStatusModel, RefuelingStatusArguments>({
    model: edition.model,
    states: [
      { ...bankStatus, notice: edition.looks.payment_authorization.notice },
      ...(Object.keys(rows) as AtPumpState[]).map((state) => ({
        test: (model: AtPumpStatusModel) => model.state === state,
        ...rows[state],
      })),
    ],
  })
}
