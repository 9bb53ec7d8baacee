import { formatMoney } from '../../core/format/money'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { type Status, statusScreen } from '../../core/ui/screens/statusScreen'
import { bankStatus } from '../payments/bankStatus'
import { isUnanswered } from './payForFuel'
import type { Refueling } from './refueling'
import { RefuelingStatusModel } from './refuelingStatusModel'
import { type RefuelingStatusArguments, refuelingIndoorSetup } from './routes'

export class RefuelingIndoorStatusScreenModel extends RefuelingStatusModel {
  protected readonly type = 'INDOOR'
  protected readonly ends = ['FINISHED', 'FAILED', 'ABORTED', 'CANCELLED', 'UNCOMPLETED']

  /** The app had ended before his payment was sent: what the till has listed is still to be paid. */
  protected override async goesOnAt(refueling: Refueling) {
    const { transactionId: mobileTransactionId, status, isToPay } = refueling
    if (this.args.startedFromSetup || !isToPay) return null
    if (status !== 'INITIAL' && !(await isUnanswered(refueling))) return null
    return { route: refuelingIndoorSetup, args: { mobileTransactionId } }
  }
}

const texts = 'refueling.indoor.status'
const close = () => services.get(NavigationService).back()

const failure = (status: string, of: 'uncompleted' | 'aborted' | 'failed' | 'cancelled') =>
  ({
    test: ({ refueling }) => refueling?.status === status,
    picture: { animation: 'core/error_small' },
    title: `${texts}.${of}.title`,
    message: `${texts}.${of}.message`,
    buttons: [
      { name: 'retry_button', label: `${texts}.${of}.try_again`, onClick: close },
      { name: 'cancel_button', label: `${texts}.${of}.cancel`, onClick: close },
    ],
  }) as const satisfies Status<RefuelingIndoorStatusScreenModel>

export const RefuelingIndoorStatusScreen = statusScreen<RefuelingIndoorStatusScreenModel, RefuelingStatusArguments>({
  model: (args) => new RefuelingIndoorStatusScreenModel(args),
  states: [
    {
      test: ({ refueling }) => refueling?.status === 'FINISHED',
      picture: { animation: 'core/success_small' },
      title: `${texts}.finished.title`,
      message: `${texts}.finished.message`,
      // Who stands at the till can show it.
      rows: ({ refueling }) => {
        const paid = refueling!.finalAmount ?? refueling!.amount
        if (paid === null) return []
        return [[t('refueling.indoor.setup.total'), formatMoney(paid / 100, { currency: refueling!.currency })]]
      },
      buttons: [{ name: 'close_button', label: `${texts}.finished.close`, onClick: (model) => model.goHome() }],
    },
    failure('UNCOMPLETED', 'uncompleted'),
    failure('ABORTED', 'aborted'),
    failure('FAILED', 'failed'),
    failure('CANCELLED', 'cancelled'),
    bankStatus,
    {
      test: () => true,
      picture: 'refueling/payment_processing',
      title: `${texts}.processing.title`,
      message: `${texts}.processing.message`,
      progress: `${texts}.processing.progress`,
    },
  ],
})
