import type { IconName } from '../../core/ui/pictures/Icon'

/** By the type of the booking. */
const icons: readonly (readonly [types: string, icon: IconName])[] = [
  ['BR AN', 'transactions/transaction_redemption'],
  ['RF RV', 'transactions/transaction_refunds'],
  ['ER', 'transactions/transaction_sale'],
  ['PF AT PT AY PI PM AC AQ PE PL 3P PQ', 'transactions/transaction_points'],
  ['CD AZ', 'transactions/transaction_charity'],
  ['CA CL CQ CR BL BU AA MM M2', 'transactions/transaction_profile'],
]

/** What has no booking is a purchase. */
export const transactionIcon = (type: string | null = 'ER'): IconName =>
  icons.find(([types]) => types.split(' ').includes(type ?? 'ER'))?.[1] ?? 'transactions/transaction_default'
