import { ToldException } from '../../../core/errors'
import { ParametersService } from '../../../core/reference/parametersService'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Field } from '../../../core/ui/fields/field'
import { prepareAnimation } from '../../../core/ui/pictures/Animation'
import type { Customer } from '../../customer/customer'
import type { Location } from '../../locations/location'
import { takesMobilePayment } from '../../locations/stationFacts'
import { agree } from '../../payments/agree'
import { AtPumpSetupModel } from '../../refueling/atPumpSetupModel'
import { refuelingAmountValidator } from '../../refueling/refuelingAmountValidator'
import type { RefuelingAtPumpSetupArguments } from '../../refueling/routes'
import type { RewardInquiryOption } from '../../rewards/rewardInquiry'
import { RewardsRepository } from '../../rewards/rewardsRepository'
import { ExtSessionTrackingService } from '../requests/sessionTracking'

const parameters = () => services.get(ParametersService)

/** The brand offers usual amounts, and lets members pay with points. */
export class ExtRefuelingAtPumpSetupScreenModel extends AtPumpSetupModel {
  offeredAmounts: readonly number[] = []
  limits: readonly number[] = []
  readonly amountText = new Field('', refuelingAmountValidator(this))
  readonly points = new Field<RewardInquiryOption | null>(null)
  protected override readonly purpose = 'ext.refueling.at_pump.setup.transaction_name'
  #inquiryId: number | null = null

  constructor(args: RefuelingAtPumpSetupArguments) {
    super(args)
    services.get(ExtSessionTrackingService).updateLocation(args.locationCode)
  }

  override load() {
    super.load()
    prepareAnimation('ext/refueling').catch(() => undefined)
    this.watch(parameters().watch('REFUELING_PREDEFINED_AMOUNTS'), (amounts) => {
      this.offeredAmounts = amounts
    })
    this.watch(parameters().watch('REFUELING_AMOUNT_LIMITS'), (limits) => {
      this.limits = limits
    })
    this.own(this.points.subscribe(() => this.changed()))
  }

  override async refresh() {
    await Promise.all([super.refresh(), parameters().fresh('REFUELING_PREDEFINED_AMOUNTS')])
  }

  protected takesPayment(station: Location, attribute: string) {
    return takesMobilePayment(station, attribute)
  }

  /** Only a member with a card has points to pay with. */
  get place() {
    const { locationCode, terminalCode = '' } = this.args
    return this.customer?.identifierNumber ? { locationCode, terminalCode } : undefined
  }

  /** The points that he has chosen are reserved only now, and may be gone. */
  protected override async prepare() {
    this.#inquiryId = null
    const chosen = this.points.value
    if (!chosen || !this.place) return true
    const offered = await services.get(RewardsRepository).inquireRewards(this.place, { simulate: false })
    const reserved = offered.find(({ code }) => code === chosen.code)
    if (!reserved?.inquiryId)
      throw new ToldException(t('ext.refueling.at_pump.setup.step_2.reward_inquiry_not_available'))
    const priceOf = ({ points }: RewardInquiryOption) => [{ points: points ?? 0 }]
    if (!(await agree(priceOf(chosen), async () => priceOf(reserved)))) return false
    this.#inquiryId = reserved.inquiryId
    return true
  }

  protected cardNumber({ identifierNumber }: Customer) {
    return identifierNumber
  }

  protected reductions() {
    return {
      rewardInquiryId: this.#inquiryId ?? undefined,
      sendReceipt: this.customer!.permissions?.receipt ?? true,
    }
  }
}
