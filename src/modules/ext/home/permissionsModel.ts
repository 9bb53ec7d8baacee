import { map } from 'rxjs'
import { CmsParametersRepository } from '../../../core/content/parameters'
import { LauncherService } from '../../../core/device/launcher'
import { ParametersService } from '../../../core/reference/parametersService'
import { services } from '../../../core/services'
import { VyrAuthorizationService } from '../../../core/session'
import { Field } from '../../../core/ui/fields/field'
import { SwitchesScreenModel } from '../../../core/ui/screens/switchesScreenModel'
import { CustomerService } from '../../customer/customerService'
import { AppTrackingService } from '../../tracking/appTrackingService'

/** What the member allows. */
export class PermissionsModel extends SwitchesScreenModel {
  readonly isMember = services.get(VyrAuthorizationService).isAuthorized
  readonly marketing = new Field(false)
  readonly lotteries = new Field(false)
  readonly tracking = new Field(false)
  lotteryTerms: string | null = null

  override load() {
    const tracking = services.get(AppTrackingService)
    this.keep(this.tracking, tracking.consents.pipe(map(({ analytics }) => analytics)), async (allowed) => {
      await tracking.updateTracking({ analytics: allowed, crashes: allowed })
      return true
    })
    if (!this.isMember) return
    this.watch(services.get(ParametersService).watch('LOTTERY_CONSENT_LINK'), (link) => {
      this.lotteryTerms = link
    })
    const customers = services.get(CustomerService)
    const customer = customers.watchCustomer()
    this.keep(
      this.marketing,
      customer.pipe(map((it) => [it?.permissions?.email, it?.permissions?.sms, it?.permissions?.push].includes(true))),
      (agreed) =>
        customers.change((backend) => backend.changePermissions({ email: agreed, sms: agreed, push: agreed })),
    )
    this.keep(this.lotteries, customer.pipe(map((it) => it?.lotteryConsent === true)), (agreed) =>
      customers.change((backend) => backend.changeLotteryConsent(agreed)),
    )
  }

  override async refresh() {
    if (!this.isMember) return
    await Promise.all([
      services.get(CustomerService).refreshCustomer(),
      services.get(CmsParametersRepository).refreshParameter('LOTTERY_CONSENT_LINK', { force: true }),
    ])
  }

  readLotteryTerms() {
    if (this.lotteryTerms && URL.canParse(this.lotteryTerms)) services.get(LauncherService).launchUrl(this.lotteryTerms)
  }
}
