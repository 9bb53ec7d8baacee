import { combineLatest, firstValueFrom } from 'rxjs'
import { ApiConfig } from '../../../core/configuration'
import { minorUnits } from '../../../core/format/money'
import { parseNumber } from '../../../core/format/numbers'
import { NavigationService } from '../../../core/navigation/navigationService'
import { NoDataError, ToldException } from '../../../core/network/errors'
import { CurrenciesRepository } from '../../../core/reference/currencies'
import { ParametersService } from '../../../core/reference/parametersService'
import { ProgramsRepository, type VyrProgramDatabaseModel } from '../../../core/reference/programs'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Field } from '../../../core/ui/fields/field'
import { FieldValidator } from '../../../core/ui/fields/fieldValidator'
import { Form } from '../../../core/ui/fields/form'
import { prepareAnimation } from '../../../core/ui/pictures/Animation'
import type { Customer } from '../../customer/customer'
import { CustomerService } from '../../customer/customerService'
import type { Location } from '../../locations/location'
import { LocationsRepository } from '../../locations/locationsRepository'
import { takesMobilePayment } from '../../locations/stationFacts'
import { getDeviceInfo } from '../../payments/deviceInfo'
import { PaymentsRepository } from '../../payments/paymentsRepository'
import { releasePump } from '../../refueling/payForFuel'
import { pumpsOf } from '../../refueling/pumpsOf'
import { refuelingAmountValidator } from '../../refueling/refuelingAmountValidator'
import { RefuelingRepository } from '../../refueling/refuelingRepository'
import { type Confirmed, RefuelingSetupModel } from '../../refueling/refuelingSetupModel'
import { type RefuelingAtPumpSetupArguments, refuelingAtPumpStatus } from '../../refueling/routes'
import { pageOf } from '../../refueling/runningRefueling'
import type { RewardInquiryOption } from '../../rewards/rewardInquiry'
import { RewardsRepository } from '../../rewards/rewardsRepository'
import { ExtSessionTrackingService } from '../requests/sessionTracking'

const parameters = () => services.get(ParametersService)

/** Which pump and how much, then how the member pays. */
export class ExtRefuelingAtPumpSetupScreenModel extends RefuelingSetupModel {
  station: Location | null = null
  customer: Customer | null = null
  pumps: readonly number[] = []
  offeredAmounts: readonly number[] = []
  limits: readonly number[] = []
  readonly pump = new Field<number | null>(null, new FieldValidator())
  /** As it is typed. */
  readonly amountText = new Field(
    '',
    parameters()
      .get('REFUELING_AMOUNT_LIMITS')
      .then(([min, max]) => new FieldValidator(refuelingAmountValidator({ min, max }).rules)),
  )
  readonly points = new Field<RewardInquiryOption | null>(null)
  readonly form = new Form(() => this.forward())
  protected readonly status = refuelingAtPumpStatus
  readonly #args: RefuelingAtPumpSetupArguments
  #currency: string | null = null
  #inquiryId: number | null = null
  #running = Promise.resolve(false)
  #programme = Promise.resolve<VyrProgramDatabaseModel | null>(null)

  constructor(args: RefuelingAtPumpSetupArguments) {
    super()
    this.#args = args
    services.get(ExtSessionTrackingService).updateLocation(args.locationCode)
  }

  override load() {
    super.load()
    const { locationCode } = this.#args
    this.#running = this.#leadToRunning()
    const { currentProgramCode, defaultProgramCode } = services.get(ApiConfig)
    const programme = services.get(ProgramsRepository).watchProgram(currentProgramCode || defaultProgramCode)
    this.#programme = firstValueFrom(programme).catch(() => null)
    prepareAnimation('ext/refueling').catch(() => undefined)
    const station = services.get(LocationsRepository).watchByCode(locationCode)
    const payment = parameters().watch('MOBILE_PAYMENT_ENABLED_ATTRIBUTE')
    const count = parameters().watch('REFUELING_LOCATION_PUMPS_COUNT')
    this.watch(combineLatest([station, payment, count]), ([station, payment, count]) => {
      if (!station || !takesMobilePayment(station, payment)) throw new NoDataError('No pumps to pay at')
      this.station = station
      this.pumps = pumpsOf(station, count)
    })
    this.watch(services.get(CustomerService).watchCustomer(), (customer) => {
      if (!customer) throw new NoDataError('No customer')
      this.customer = customer
    })
    this.watch(parameters().watch('REFUELING_PREDEFINED_AMOUNTS'), (amounts) => {
      this.offeredAmounts = amounts
    })
    this.watch(parameters().watch('REFUELING_AMOUNT_LIMITS'), (limits) => {
      this.limits = limits
    })
    this.watch(parameters().watch('DEFAULT_CURRENCY'), (currency) => {
      this.#currency = currency
    })
    for (const field of [this.pump, this.amountText, this.points]) this.own(field.subscribe(() => this.changed()))
  }

  override async refresh() {
    await Promise.all([
      services.get(CustomerService).refreshCustomer(),
      this.station && services.get(LocationsRepository).location.refresh(this.station.locationId),
      services.get(CurrenciesRepository).currencies.refresh(),
      parameters().fresh('REFUELING_PREDEFINED_AMOUNTS'),
      parameters().fresh('REFUELING_LOCATION_PUMPS_COUNT'),
      services.get(PaymentsRepository).refreshMethods(),
    ])
  }

  /** In cents; null: none that can be set aside. */
  get amount() {
    const { value, problem } = this.amountText
    return (problem === null && minorUnits(parseNumber(value))) || null
  }

  get currency() {
    return this.#currency
  }

  /** Only a member with a card has points to pay with. */
  get place() {
    const { locationCode, terminalCode = '' } = this.#args
    return this.customer?.identifierNumber ? { locationCode, terminalCode } : undefined
  }

  protected get price() {
    const { amount, currency } = this
    return amount && currency && this.pump.value ? { amount, currency } : null
  }

  /** The points that he has chosen are reserved only now, and may be gone. */
  protected override async prepare() {
    if (await this.#running) throw new ToldException(t('ext.refueling.home.pending.message'))
    this.#inquiryId = null
    const chosen = this.points.value
    if (!chosen || !this.place) return
    const offered = await services.get(RewardsRepository).inquireRewards(this.place, { simulate: false })
    this.#inquiryId = offered.find(({ code }) => code === chosen.code)?.inquiryId ?? null
    if (!this.#inquiryId) throw new ToldException(t('ext.refueling.at_pump.setup.step_2.reward_inquiry_not_available'))
  }

  protected async send({ method, digitalPaymentToken }: Confirmed) {
    const { station, customer, price } = this
    const programme = await this.#programme
    return releasePump({
      ...price!,
      locationCode: station!.code!,
      partnerCode: station!.partnerCode ?? undefined,
      pumpNumber: this.pump.value!,
      identifier: customer!.identifierNumber ?? undefined,
      paymentMethodId: method.methodId,
      programId: programme?.programId,
      digitalPaymentToken,
      deviceInfo: await getDeviceInfo(),
      rewardInquiryId: this.#inquiryId ?? undefined,
      sendReceipt: customer!.permissions?.receipt ?? true,
    })
  }

  /** Whoever fuels already doesn't begin anew. Answers whether he does; the page needn't wait for it. */
  async #leadToRunning() {
    const running = await services
      .get(RefuelingRepository)
      .currentPending()
      .catch(() => null)
    if (running?.type !== 'PREPAYMENT') return false
    if (!this.isDisposed) services.get(NavigationService).openPage({ ...pageOf(running), place: 'insteadOfTop' })
    return true
  }
}
