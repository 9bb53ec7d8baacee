import type { Layer } from './navigationService'

interface KeptPage {
  name: string
  args?: unknown
}

const entry = 'OpenPages'

/** The pages that were open before the browser loaded the app anew. */
export function keptPages(): KeptPage[] {
  try {
    return JSON.parse(sessionStorage.getItem(entry) ?? '[]')
  } catch {
    return []
  }
}

export const forgetPages = () => sessionStorage.removeItem(entry)

/** Up to the first page that can't be opened again from plain data, or whose answer nobody would wait for any more. */
export function keepPages(layers: readonly Layer[]) {
  const pages = layers.filter((layer) => 'route' in layer)
  const end = pages.findIndex(({ route, args, isAsked }) => route.secret || isAsked || !isPlain(args))
  const kept = pages.slice(0, end < 0 ? undefined : end).map(({ route: { name }, args }) => ({ name, args }))
  sessionStorage.setItem(entry, JSON.stringify(kept))
}

function isPlain(value: unknown): boolean {
  if (typeof value !== 'object' || value === null) return typeof value !== 'function'
  return Object.getPrototypeOf(value) === Object.prototype && Object.values(value).every(isPlain)
}
