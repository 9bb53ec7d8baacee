import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { transactionDetails } from '../transactions/routes'
import { AtPumpStatusModel, atPumpStatusScreen } from './atPumpStatusScreen'

class RefuelingAtPumpStatusScreenModel extends AtPumpStatusModel {
  /** Without a booking there is nothing more to say of it. */
  override get hasDetails() {
    return !!this.refueling?.loyaltyTransactionId
  }

  override showDetails() {
    const transactionId = this.refueling!.loyaltyTransactionId!
    return services.get(NavigationService).pushNamed(transactionDetails, { transactionId })
  }
}

const texts = 'refueling.at_pump.status'
const pump = { picture: 'refueling/refueling_ready', progress: true } as const
const payment = 'refueling/payment_processing'
const success = { animation: 'core/success_small' } as const

/** The platform's form of it. */
export const RefuelingAtPumpStatusScreen = atPumpStatusScreen({
  model: (args) => new RefuelingAtPumpStatusScreenModel(args),
  texts,
  pumpNumber: 'refueling.at_pump.setup.step_2.pump_number_title',
  looks: {
    pump_reserved: pump,
    payment_authorization: { picture: payment, progress: `${texts}.payment_authorization.progress` },
    payment_authorization_completed: {
      picture: success,
      progress: `${texts}.payment_authorization_completed.progress`,
    },
    pump_ready: pump,
    pump_busy: pump,
    payment_capture: { picture: payment, progress: `${texts}.payment_capture.progress` },
    payment_completed: { picture: success, progress: true },
  },
  failures: {
    failed: { reserved: 'failed', buttons: 'failed' },
    cancelled: { reserved: 'cancelled', buttons: 'cancelled' },
    aborted: { reserved: 'aborted', buttons: 'aborted' },
    awaiting_offline_capture: { reserved: 'aborted', buttons: 'aborted' },
  },
  finished: { returned: `${texts}.finished.returned`, showsNoDiscount: true },
})
