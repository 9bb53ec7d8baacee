import { ApiConfig } from '../../core/configuration'
import { date, double, list, long, optional, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'
import { services } from '../../core/services'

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

type Plan = Pick<PointsOperationPricePlan, 'channel' | 'paymentVariant'>
type Offer = Pick<PointsOperationPackage, 'status' | 'startDate' | 'endDate'> & { pricePlans: readonly Plan[] | null }

/** Points, both, money, or as the member divides it. */
const supportedPaymentVariants = ['P', 'S', 'M', 'D']
const canPay = ({ paymentVariant }: Plan) => supportedPaymentVariants.includes(paymentVariant ?? '')
const isForApp = ({ channel }: Plan) => !channel || channel === services.get(ApiConfig).channelCode

export const isOffered = ({ status, startDate, endDate, pricePlans }: Offer, now = new Date()) =>
  status === 'A' &&
  (!startDate || startDate <= now) &&
  (!endDate || endDate >= now) &&
  applicablePricePlans({ pricePlans }).length > 0

/** The plans by which the member can take a package here. */
export const applicablePricePlans = <P extends Plan>({ pricePlans }: { pricePlans: readonly P[] | null }) =>
  (pricePlans ?? []).filter((plan) => canPay(plan) && isForApp(plan))

type DividedPrice = Pick<PointsOperationPricePlan, 'points' | 'maxPoints' | 'money' | 'maxMoney'>

/** What is left to pay when the member, who divides the price himself, gives so many points for a unit. */
export function moneyForPoints({ points, maxPoints, money, maxMoney }: DividedPrice, given: number) {
  if (points === null || maxPoints === null || money === null || maxMoney === null || points === maxPoints) return null
  const slope = (maxMoney - money) / (maxPoints - points)
  return Math.round(((maxPoints - given) * slope + money) * 100) / 100
}
