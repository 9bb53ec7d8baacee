import { minorUnits } from '../../core/format/money'
import { services } from '../../core/services'
import { sideValue } from '../../core/sideValue'
import { Field } from '../../core/ui/fields/field'
import { FormValidators } from '../../core/ui/fields/formValidators'
import type { ExtCouponDatabaseModel } from '../coupons/coupon'
import type { Customer } from '../customer/customer'
import type { Location } from '../locations/location'
import { offers } from '../locations/stationFacts'
import { AtPumpSetupModel } from './atPumpSetupModel'
import { RefuelingRepository } from './refuelingRepository'
import type { RefuelingSettings } from './refuelingSettings'

/** What a coupon for an amount takes off, in cents. */
const worth = ({ valueType, value }: ExtCouponDatabaseModel) => (valueType === 'M' ? minorUnits(value) : 0)

/** The programme may fix what is set aside; coupons take something off. */
export class RefuelingAtPumpSetupScreenModel extends AtPumpSetupModel {
  readonly amountText = new Field('', services.get(FormValidators).decimal({ min: 0.01 }))
  readonly coupons = new Field<readonly ExtCouponDatabaseModel[]>([])
  #settings: RefuelingSettings | null = null

  override load() {
    super.load()
    this.watch(sideValue(services.get(RefuelingRepository).watchSettings(), null, 3000), (settings) => {
      // Whoever is about to pay has read his own amount.
      if (this.isFirst) this.#settings = settings
    })
    this.own(this.coupons.subscribe(() => this.changed()))
  }

  /** The member types no amount. */
  get isReserved() {
    return this.#settings?.enabled === true
  }

  override get amount() {
    return this.isReserved ? Number(this.#settings!.value) || null : super.amount
  }

  get discount() {
    return this.coupons.value.reduce((sum, coupon) => sum + worth(coupon), 0)
  }

  protected takesPayment(station: Location, attribute: string) {
    return offers(station, attribute)
  }

  /** They are numbered from 1, as many as the station says, and the first is chosen. */
  protected override pumpsAt({ attributes }: Location, count: number) {
    const own = Number(attributes?.find(({ code }) => code === 'refueling_pumps')?.value)
    this.pump.value ??= 1
    return Array.from({ length: own > 0 ? own : count }, (_, at) => at + 1)
  }

  protected cardNumber({ mainIdentifier }: Customer) {
    return mainIdentifier
  }

  protected reductions() {
    const coupons = this.coupons.value.map(({ couponNumber }) => ({ code: couponNumber, quantity: 1 }))
    return coupons.length ? { coupons } : {}
  }
}
