import type { OrderItem } from './order'

/** What comes from one supplier and stands alike. */
export function orderItemGroups(items: readonly OrderItem[]) {
  const groups = new Map<string, [OrderItem, ...OrderItem[]]>()
  for (const item of items) {
    const key = `${item.supplier ?? ''}_${item.status ?? ''}`
    const group = groups.get(key)
    if (group) group.push(item)
    else groups.set(key, [item])
  }
  return [...groups.values()]
}
