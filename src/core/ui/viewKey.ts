import { createContext, use } from 'react'

/** The key of the page or sheet around a view. */
export const ViewKey = createContext('')

/** The `data-key` of a view: that of its page or sheet, and its name behind it. One without a name has none. */
export function useViewKey(name?: string | false) {
  const page = use(ViewKey)
  return page && name ? `${page}_${name}` : undefined
}
