import type { IconName } from '../../core/ui/pictures/Icon'

const icons: Readonly<Record<string, IconName>> = {
  DE: 'orders/order_completed',
  CL: 'orders/order_failed',
  OR: 'orders/order_failed',
}

/** How an order stands, at a glance. */
export const orderIcon = (status: string | null) => icons[status ?? ''] ?? 'orders/order_in_progress'

/** By these the styles colour it. */
export const orderTone = (status: string | null) =>
  status === 'DE' ? 'done' : status === 'WP' ? 'waiting' : status === 'CL' || status === 'OR' ? 'failed' : undefined
