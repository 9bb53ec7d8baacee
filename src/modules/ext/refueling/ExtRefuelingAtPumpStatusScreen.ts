import { services } from '../../../core/services'
import { AtPumpStatusModel, atPumpStatusScreen } from '../../refueling/atPumpStatusScreen'
import type { Refueling } from '../../refueling/refueling'
import { ExtSessionTrackingService } from '../requests/sessionTracking'
import { ExtSurveysService } from '../surveys/extSurveysService'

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
      services.get(ExtSurveysService).suggestSatisfactionSurvey(refueling.location ?? undefined, 5000)
  }
}

const texts = 'ext.refueling.at_pump.status'
const notYet = { text: `${texts}.pump_warning`, look: 'warning' } as const
const now = { text: `${texts}.pump_confirmation`, look: 'done' } as const
/** Its place stays, so that the picture does. */
const past = { ...now, isHidden: true }
const logo = 'ext/refueling_logo'
const pump = { animation: 'ext/refueling' } as const
/** The same scene. */
const asLogo = 280

export const ExtRefuelingAtPumpStatusScreen = atPumpStatusScreen({
  model: (args) => new ExtRefuelingAtPumpStatusScreenModel(args),
  texts,
  pumpNumber: 'ext.refueling.at_pump.setup.step_2.pump_number_title',
  looks: {
    pump_reserved: { picture: logo, notice: notYet, progress: `${texts}.pump_reserved.progress` },
    payment_authorization: { picture: logo, notice: notYet, progress: `${texts}.payment_authorization.progress` },
    payment_authorization_completed: {
      picture: logo,
      notice: notYet,
      progress: `${texts}.payment_authorization_completed.progress`,
    },
    pump_ready: { picture: { ...pump, plays: 'never' }, size: asLogo, notice: now, progress: true },
    pump_busy: { picture: { ...pump, plays: 'on' }, size: asLogo, notice: past, progress: true },
    payment_capture: { picture: logo, notice: past, progress: `${texts}.payment_capture.progress` },
    payment_completed: { picture: logo, notice: past, progress: `${texts}.payment_completed.progress` },
  },
  failures: {
    failed: { reserved: 'failed', buttons: 'failed' },
    cancelled: { reserved: 'cancelled', buttons: 'failed' },
    aborted: { reserved: 'finished', buttons: 'aborted' },
    awaiting_offline_capture: { reserved: 'failed', buttons: 'failed' },
  },
  pumpUnavailable: { title: `${texts}.pump_unavailable.title`, message: `${texts}.pump_unavailable.message` },
  finished: { returned: `${texts}.finished.refunded`, showsNoDiscount: false },
})
