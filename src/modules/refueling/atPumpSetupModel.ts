import { combineLatest, firstValueFrom, switchMap } from 'rxjs'
import { ApiConfig } from '../../core/configuration'
import { NoDataError } from '../../core/errors'
import { minorUnits } from '../../core/format/money'
import { parseNumber } from '../../core/format/numbers'
import { NavigationService } from '../../core/navigation/navigationService'
import { CurrenciesRepository } from '../../core/reference/currencies'
import { ParametersService } from '../../core/reference/parametersService'
import { ProgramsRepository, type VyrProgramDatabaseModel } from '../../core/reference/programs'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Field } from '../../core/ui/fields/field'
import { FieldValidator } from '../../core/ui/fields/fieldValidator'
import { Form } from '../../core/ui/fields/form'
import { showSnackbar } from '../../core/ui/screens/snackbar'
import type { Customer } from '../customer/customer'
import { CustomerService } from '../customer/customerService'
import type { Location } from '../locations/location'
import { LocationsRepository } from '../locations/locationsRepository'
import { getDeviceInfo } from '../payments/deviceInfo'
import { PaymentsRepository } from '../payments/paymentsRepository'
import { releasePump, runningAtPump } from './payForFuel'
import { pumpsOf } from './pumpsOf'
import { type PumpTransactionRequest, RefuelingRepository } from './refuelingRepository'
import { type Confirmed, RefuelingSetupModel } from './refuelingSetupModel'
import { type RefuelingAtPumpSetupArguments, refuelingAtPumpStatus } from './routes'
import { endedUnanswered, pageOf } from './runningRefueling'

const parameters = () => services.get(ParametersService)

/** Which pump and how much, then how the member pays. */
export abstract class AtPumpSetupModel extends RefuelingSetupModel {
  station: Location | null = null
  customer: Customer | null = null
  currency: string | null = null
  pumps: readonly number[] = []
  readonly pump = new Field<number | null>(null, new FieldValidator())
  /** As it is typed. */
  abstract readonly amountText: Field
  readonly form = new Form(() => this.forward())
  protected readonly status = refuelingAtPumpStatus
  protected readonly paying = 'ext.refueling.at_pump.setup.releasing'
  protected readonly args: RefuelingAtPumpSetupArguments
  #programme = Promise.resolve<VyrProgramDatabaseModel | null>(null)

  constructor(args: RefuelingAtPumpSetupArguments) {
    super()
    this.args = args
  }

  override load() {
    super.load()
    const { locationCode } = this.args
    this.#leadToRunning()
    services.get(RefuelingRepository).learnTransactionsAnew()
    const programme = services.get(ProgramsRepository).watchProgram(services.get(ApiConfig).programCode)
    this.#programme = firstValueFrom(programme).catch(() => null)
    const station = combineLatest([
      services.get(LocationsRepository).watchByCode(locationCode),
      parameters().watch('MOBILE_PAYMENT_ENABLED_ATTRIBUTE'),
    ]).pipe(switchMap(([found, attribute]) => this.#checked(found, attribute)))
    const count = parameters().watch('REFUELING_LOCATION_PUMPS_COUNT')
    this.watch(combineLatest([station, count]), ([station, count]) => {
      this.station = station
      this.pumps = this.pumpsAt(station, count)
    })
    this.watch(services.get(CustomerService).watchCustomer(), (customer) => {
      if (!customer) throw new NoDataError('No customer')
      this.customer = customer
    })
    this.watch(services.get(CurrenciesRepository).watchDefaultCurrency(), (currency) => {
      if (!currency) throw new NoDataError('No currency')
      this.currency = currency.code
    })
    for (const field of [this.pump, this.amountText]) this.own(field.subscribe(() => this.changed()))
  }

  /** `attribute` is the code of the service. */
  protected abstract takesPayment(station: Location, attribute: string): boolean

  async #checked(found: Location | null, attribute: string) {
    const willDo = (station: Location) => this.takesPayment(station, attribute)
    const station = found && (await services.get(LocationsRepository).settle(found, willDo))
    if (station && willDo(station)) return station
    const location = station?.name
    throw new NoDataError(
      'No pumps to pay at',
      location ? t('ext.locations.detection.not_available.message', { location }) : undefined,
    )
  }

  protected pumpsAt(station: Location, count: number) {
    return pumpsOf(station, count)
  }

  override async refresh() {
    await Promise.all([
      services.get(CustomerService).refreshCustomer(),
      this.station && services.get(LocationsRepository).location.refresh(this.station.locationId),
      services.get(CurrenciesRepository).currencies.refresh(),
      parameters().fresh('REFUELING_LOCATION_PUMPS_COUNT'),
      services.get(PaymentsRepository).refreshMethods(),
    ])
  }

  /** In cents; null: none that can be set aside. */
  get amount(): number | null {
    const { value, problem } = this.amountText
    return (problem === null && minorUnits(parseNumber(value))) || null
  }

  protected get price() {
    const { amount, currency } = this
    return amount && currency && this.pump.value ? { amount, currency } : null
  }

  /** Another one may have begun since the page opened. It may be at another pump: he reads why he comes there. */
  protected override async findRunning() {
    const running = await runningAtPump().catch(() => null)
    if (running !== null && !this.isDisposed) showSnackbar(t('ext.refueling.home.pending.message'))
    return running
  }

  /** Who gets the points. */
  protected abstract cardNumber(customer: Customer): string | null

  /** What an edition takes off the price. */
  protected abstract reductions(): Pick<PumpTransactionRequest, 'coupons' | 'rewardInquiryId' | 'sendReceipt'>

  protected async send({ method, digitalPaymentToken }: Confirmed) {
    const { station, customer, price } = this
    const programme = await this.#programme
    return releasePump({
      ...price!,
      locationCode: station!.code!,
      partnerCode: station!.partnerCode ?? undefined,
      pumpNumber: this.pump.value!,
      identifier: this.cardNumber(customer!) ?? undefined,
      paymentMethodId: method.methodId,
      programId: programme?.programId,
      digitalPaymentToken,
      deviceInfo: await getDeviceInfo(),
      ...this.reductions(),
    })
  }

  /**
   * Whoever fuels already doesn't begin anew. What he has fuelled and doesn't know of he reads first: the next release would
   * take it for its own. The page needn't wait for it.
   */
  async #leadToRunning() {
    const transactionId = (await this.findRunning()) ?? (await endedUnanswered().catch(() => null))
    // Whoever has begun to pay meanwhile is led on by that.
    if (transactionId === null || !(await this.untilSeen()) || this.actionInProgress) return
    const page = pageOf({ transactionId, type: 'PREPAYMENT' })
    await services.get(NavigationService).openPage({ ...page, place: 'insteadOfTop' })
  }
}
