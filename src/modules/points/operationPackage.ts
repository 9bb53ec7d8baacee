import { date, double, list, long, optional, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'
import { applicablePricePlans, type PricePlan } from '../../core/format/pricePlan'

/** What one unit of a package costs. */
export class PointsOperationPricePlan extends defineModel('VyrPointsOperationPricePlanDatabaseModel', () => ({
  code: optional(text()),
  channel: optional(text()),
  channelName: optional(text()),
  paymentVariant: optional(text()),
  paymentVariantName: optional(text()),
  points: optional(long()),
  maxPoints: optional(long()),
  pointType: optional(text()),
  pointTypeName: optional(text()),
  money: optional(double()),
  maxMoney: optional(double()),
  currency: optional(text()),
  currencySymbol: optional(text()),
})) {}

/** An offer to buy, extend, revive, give or pass on points. */
export class PointsOperationPackage extends defineModel(
  'VyrPointsOperationPackageDatabaseModel',
  () => ({
    code: text({ required: true }),
    name: optional(text()),
    /** P: purchase, L: prolongation, Q: qualifying points, R: reinstatement, C: donation, T: transfer. */
    operationType: optional(text()),
    operationTypeName: optional(text()),
    startDate: optional(date()),
    endDate: optional(date()),
    status: optional(text()),
    statusName: optional(text()),
    description: optional(text()),
    pointType: optional(text()),
    pointTypeName: optional(text()),
    minQuantity: optional(long()),
    maxQuantity: optional(long()),
    quantityInPackage: optional(long()),
    counterCode: optional(text()),
    expirationUnit: optional(text()),
    expirationAmount: optional(long()),
    maxPointAge: optional(long()),
    pricePlans: optional(list(PointsOperationPricePlan)),
  }),
  { id: 'code', boundTo: 'member' },
) {}

type Offer = Pick<PointsOperationPackage, 'status' | 'startDate' | 'endDate'> & {
  pricePlans: readonly PricePlan[] | null
}

export const isOffered = ({ status, startDate, endDate, pricePlans }: Offer, now = new Date()) =>
  status === 'A' &&
  (!startDate || startDate <= now) &&
  (!endDate || endDate >= now) &&
  applicablePricePlans(pricePlans).length > 0
