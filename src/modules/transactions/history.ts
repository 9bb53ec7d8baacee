import { compareNames } from '../../core/database/byName'
import { type DatabaseQuery, evaluate } from '../../core/database/query'
import { formatAddress } from '../../core/format/address'
import { MembersBackEnd } from '../../core/network/endpoints'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import type { Location } from '../locations/location'
import type { StationReference } from '../locations/stationSource'
import { RefuelingTransaction } from '../refueling/refuelingTransaction'
import { Transaction } from './transaction'

/** One thing that the member did: as the programme has booked it, as the pump has it, or both. */
export interface HistoryItem {
  transaction: Transaction | null
  refueling: RefuelingTransaction | null
  /** Looked up where neither has a name for the place. */
  station?: Location | null
}

export const itemId = ({ transaction, refueling }: HistoryItem) =>
  `${transaction?.transactionId ?? 0}-${refueling?.transactionId ?? 0}`

/** The ids in an `itemId`; 0 for none. */
export function idsOf(itemId: string) {
  const [transactionId = 0, refuelingId = 0] = itemId.split('-').map((id) => Number.parseInt(id, 10) || 0)
  return { transactionId, refuelingId }
}

/** Each part is here as its back end tells it alone; a list tells less. */
export const hasDetails = ({ transaction, refueling }: HistoryItem) =>
  (transaction?.detailsLoaded ?? true) && (refueling?.detailsLoaded ?? true)

export const titleOf = ({ transaction }: HistoryItem) =>
  (transaction?.type !== 'ER' && transaction?.typeName) || t('ext.transactions.general.fueling')

export const dateOf = ({ transaction, refueling }: HistoryItem) => refueling?.date ?? transaction?.date ?? null

export const placeOf = ({ transaction, refueling }: HistoryItem) =>
  transaction?.locationName ?? refueling?.locationName ?? null

/** Without its name, the station's, and without that its address. */
export function placeTextOf(item: HistoryItem) {
  const { name, address } = item.station ?? {}
  return placeOf(item) ?? name ?? (address && formatAddress(address))
}

export const currencyOf = ({ transaction, refueling }: HistoryItem) => transaction?.currencyCode ?? refueling?.currency

export function stationOf({ transaction, refueling }: HistoryItem): StationReference {
  if (transaction?.locationId) return { id: transaction.locationId }
  if (transaction?.location) return { code: transaction.location, partnerCode: transaction.partner }
  return { code: refueling?.location }
}

/** What the member has paid; null where nobody knows. */
export function paidOf({ transaction, refueling }: HistoryItem) {
  if (refueling?.finalAmount != null) return refueling.finalAmount / 100
  return transaction?.type === 'BR' ? 0 : (transaction?.totalValue ?? null)
}

export const discountOf = ({ transaction, refueling }: HistoryItem) =>
  refueling?.moneyDiscount != null ? refueling.moneyDiscount / 100 : (transaction?.discountValue ?? null)

/** Before the discount. */
export const amountOf = (item: HistoryItem) => (paidOf(item) ?? 0) + (discountOf(item) ?? 0)

/** What a row names: the same as its details do first. The platform's begin with what was paid. */
export const rowAmountOf = (item: HistoryItem) =>
  services.get(MembersBackEnd).client === 'platform' ? (paidOf(item) ?? 0) : amountOf(item)

interface Wanted {
  /** Those of the bookings that show; without any all. */
  types?: readonly string[]
  query?: DatabaseQuery
}

/** Newest first, unless the query wants another order. */
export function historyOf(
  booked: readonly Transaction[],
  fuelled: readonly RefuelingTransaction[],
  { types = [], query: { filter, sort, offset = 0, limit = Number.POSITIVE_INFINITY } = {} }: Wanted = {},
) {
  const byId = new Map(booked.map((one) => [one.transactionId, one]))
  const paired = new Set(fuelled.map(({ loyaltyTransactionId }) => loyaltyTransactionId))
  const single = booked.filter(
    ({ transactionId, type }) => !paired.has(transactionId) && (!types.length || types.includes(type ?? '')),
  )
  const items: HistoryItem[] = [
    ...evaluate(RefuelingTransaction, fuelled, { filter }).map((refueling) => ({
      refueling,
      transaction: byId.get(refueling.loyaltyTransactionId ?? 0) ?? null,
    })),
    ...evaluate(Transaction, single, { filter }).map((transaction) => ({ transaction, refueling: null })),
  ]
  return items.toSorted(orderOf(sort)).slice(offset, offset + limit)
}

function orderOf(sort: DatabaseQuery['sort'] = []) {
  const { typeName, date } = Object.fromEntries(sort)
  // What has no date has just happened.
  const time = (item: HistoryItem) => dateOf(item)?.getTime() ?? Number.MAX_SAFE_INTEGER
  const byDate = (a: HistoryItem, b: HistoryItem) => (time(a) - time(b)) * (date === 'asc' ? 1 : -1)
  if (!typeName) return byDate
  const sign = typeName === 'asc' ? 1 : -1
  return (a: HistoryItem, b: HistoryItem) => compareNames(titleOf(a), titleOf(b)) * sign || byDate(a, b)
}
