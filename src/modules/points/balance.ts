import { bool, date, list, long, optional, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'

const balance = {
  pointType: optional(text()),
  pointTypeName: optional(text()),
  points: optional(long()),
  mainBalance: optional(bool()),
  balanceDate: optional(date()),
}

export class VyrCustomerPointsBalanceDatabaseModel extends defineModel(
  'VyrCustomerPointsBalanceDatabaseModel',
  () => balance,
) {}

/** The balance of a member of the household. */
export class VyrAccountPointsBalanceDatabaseModel extends defineModel('VyrAccountPointsBalanceDatabaseModel', () => ({
  ...balance,
  customerId: optional(long()),
})) {}

export class PointsBalance extends defineModel(
  'VyrPointsBalanceDatabaseModel',
  () => ({
    totalPointsBalance: optional(long({ json: 'totalPointBalance' })),
    totalHouseholdPointsBalance: optional(long({ json: 'totalHouseholdPointBalance' })),
    waitingToBookPointsBalance: optional(long({ json: 'waitingToBookPointBalance' })),
    waitingToBookHouseholdPointsBalance: optional(long({ json: 'waitingToBookHouseholdPointBalance' })),
    pointBalances: optional(list(VyrCustomerPointsBalanceDatabaseModel)),
    householdPointsBalances: optional(list(VyrAccountPointsBalanceDatabaseModel, { json: 'householdPointBalances' })),
  }),
  { id: 0, boundTo: 'member' },
) {}

/** Points of one kind that expire on one day. */
export class PointsExpirationForecast extends defineModel(
  'VyrPointsExpirationForecastDatabaseModel',
  () => ({
    customerId: optional(long()),
    expirationDate: optional(date()),
    points: optional(long()),
    pointType: optional(text()),
    pointTypeName: optional(text()),
    mainBalance: optional(bool()),
  }),
  { id: ['customerId', 'pointType', 'expirationDate'], boundTo: 'member' },
) {}
