import { ParametersService } from '../../../core/reference/parametersService'
import { services } from '../../../core/services'
import { VyrAuthorizationService } from '../../../core/session'
import { t } from '../../../core/translations/texts'
import { CustomerService } from '../../customer/customerService'
import { LotteryDetailsModel } from '../../lotteries/lotteryDetailsModel'

const marks: Record<string, string> = { '&': '&amp;', '"': '&quot;', '<': '&lt;', '>': '&gt;' }
const escaped = (text: string) => text.replace(/[&"<>]/g, (mark) => marks[mark]!)

/** A member takes part in the brand's lotteries once he has agreed to their terms: until then, these stand in the lottery's place. */
export class ExtLotteryDetailsModel extends LotteryDetailsModel {
  entered = false
  /** He has just done so, on this screen. */
  justAgreed = false
  #termsLink: string | null = null

  override load() {
    if (!services.get(VyrAuthorizationService).isAuthorized) return super.load()
    this.watch(services.get(ParametersService).watch('LOTTERY_CONSENT_LINK'), (link) => {
      this.#termsLink = link
    })
    let loading = false
    this.watch(services.get(CustomerService).watchCustomer(), (customer) => {
      // What he has agreed to here counts, even while the back end can't be asked.
      this.entered ||= customer?.lotteryConsent === true
      if (!this.entered || loading) return
      loading = true
      super.load()
    })
  }

  /** The terms alone have nothing to fetch. */
  override get canRefresh() {
    return this.lottery !== null
  }

  override onReturned() {
    this.justAgreed = false
    this.reload({ quietly: true })
  }

  get terms() {
    const words = t('ext.lotteries.details.consent.link')
    const link = this.#termsLink ? `<a href="${escaped(this.#termsLink)}">${words}</a>` : words
    return t('ext.lotteries.details.consent.message').replaceAll(
      t('ext.lotteries.details.consent.link_placeholder'),
      () => link,
    )
  }

  agree() {
    return this.act(async () => {
      const done = await services.get(CustomerService).change((backend) => backend.changeLotteryConsent(true))
      if (!done) return
      this.entered = this.justAgreed = true
      this.reload({ quietly: true })
    })
  }
}
