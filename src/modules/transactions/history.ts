import type { Location } from '../locations/location'
import type { StationReference } from '../locations/locationsRepository'
import type { RefuelingTransaction } from '../refueling/refuelingTransaction'
import type { Transaction } from './transaction'

/** One thing that the member did: as the programme has booked it, as the pump has it, or both. */
export interface HistoryItem {
  transaction: Transaction | null
  refueling: RefuelingTransaction | null
  /** Looked up where neither has a name for the place. */
  station?: Location | null
}

export const itemId = ({ transaction, refueling }: HistoryItem) =>
  `${transaction?.transactionId ?? 0}-${refueling?.transactionId ?? 0}`

export const dateOf = ({ transaction, refueling }: HistoryItem) => refueling?.date ?? transaction?.date ?? null

export const placeOf = ({ transaction, refueling }: HistoryItem) =>
  transaction?.locationName ?? refueling?.locationName ?? null

export function stationOf({ transaction, refueling }: HistoryItem): StationReference {
  if (transaction?.locationId) return { id: transaction.locationId }
  if (transaction?.location) return { code: transaction.location, partnerCode: transaction.partner }
  return { code: refueling?.location }
}

/** Before the discount. */
export function amountOf({ transaction, refueling }: HistoryItem) {
  const paid =
    refueling?.finalAmount != null
      ? refueling.finalAmount / 100
      : transaction?.type === 'BR'
        ? 0
        : (transaction?.totalValue ?? 0)
  const discount = refueling?.moneyDiscount != null ? refueling.moneyDiscount / 100 : (transaction?.discountValue ?? 0)
  return paid + discount
}

/** Newest first; one without a date has just happened. */
export function historyOf(booked: readonly Transaction[], fuelled: readonly RefuelingTransaction[]) {
  const byId = new Map(booked.map((one) => [one.transactionId, one]))
  const paired = new Set(fuelled.map(({ loyaltyTransactionId }) => loyaltyTransactionId))
  const items: HistoryItem[] = [
    ...fuelled.map((refueling) => ({ refueling, transaction: byId.get(refueling.loyaltyTransactionId ?? 0) ?? null })),
    ...booked
      .filter(({ transactionId }) => !paired.has(transactionId))
      .map((transaction) => ({ transaction, refueling: null })),
  ]
  const time = (item: HistoryItem) => dateOf(item)?.getTime() ?? Number.POSITIVE_INFINITY
  return items.toSorted((a, b) => (time(a) === time(b) ? 0 : time(b) - time(a)))
}
