import { formatMoney } from '../../core/format/money'
import { type TextKey, t } from '../../core/translations/texts'
import { type Status, type StatusButton, statusScreen } from '../../core/ui/screens/statusScreen'
import { type AtPumpState, atPumpState, paymentFailure } from './atPumpStates'
import type { Refueling } from './refueling'
import { RefuelingStatusModel } from './refuelingStatusModel'
import type { RefuelingStatusArguments } from './routes'

/** Follows a refuelling at the pump. */
export class AtPumpStatusModel extends RefuelingStatusModel {
  protected readonly type = 'PREPAYMENT'
  protected readonly ends = ['FINISHED', 'FAILED', 'ABORTED', 'CANCELLED', 'AWAITING_OFFLINE_CAPTURE']

  get state() {
    return atPumpState(this.refueling)
  }
}

type Texts = 'refueling.at_pump.status' | 'ext.refueling.at_pump.status'
type Outcome = 'aborted' | 'cancelled' | 'failed' | 'awaiting_offline_capture'
export type AtPumpRow = Omit<Status<AtPumpStatusModel>, 'test'>

/** What shows, of amounts in cents. */
export const money = ({ currency }: Refueling, rows: readonly (readonly [TextKey, number | null])[]) =>
  rows.flatMap(([label, amount]): readonly (readonly [string, string])[] =>
    amount === null ? [] : [[t(label), formatMoney(amount / 100, { currency })]],
  )

interface Failure {
  /** Where the words of this outcome are. */
  own: Outcome
  /** Over the amount that was set aside. */
  reserved: TextKey
  buttons: readonly StatusButton<AtPumpStatusModel>[]
}

/** It has ended without fuel, or without money. */
export const failure = (texts: Texts, { own, reserved, buttons }: Failure): AtPumpRow => {
  const key = ({ refueling }: AtPumpStatusModel) =>
    (own !== 'awaiting_offline_capture' && refueling && paymentFailure(refueling)) || own
  return {
    picture: { animation: 'core/error_small' },
    title: (model) => t(`${texts}.${key(model)}.title`),
    message: (model) => t(`${texts}.${key(model)}.message`),
    rows: ({ refueling }) =>
      refueling && paymentFailure(refueling) !== 'payment_authorization_failed'
        ? money(refueling, [[reserved, refueling.amount]])
        : [],
    buttons,
  }
}

/** Shows what the pump and the bank do, from a row for each state. */
export const atPumpStatusScreen = (
  model: (args: RefuelingStatusArguments) => AtPumpStatusModel,
  rows: Record<AtPumpState, AtPumpRow>,
) =>
  statusScreen<AtPumpStatusModel, RefuelingStatusArguments>({
    model,
    states: (Object.keys(rows) as AtPumpState[]).map((state) => ({
      test: (model) => model.state === state,
      ...rows[state],
    })),
  })
