import { createContext, useContext } from 'react'
import type { Route } from '../../core/navigation/route'

export const SelectTab = createContext<(page: Route<void>) => void>(() => {})
/** Leads to another tab of the main menu, named by its page. */
export const useSelectTab = () => useContext(SelectTab)
