import { createContext, useContext } from 'react'

/** The place of each tab in the main menu. */
export const tabs = { home: 0, coupons: 1, transactions: 2, lotteries: 3, more: 4 } as const
export type TabName = keyof typeof tabs

export const SelectTab = createContext<(tab: TabName) => void>(() => {})
/** Leads to another tab of the main menu. */
export const useSelectTab = () => useContext(SelectTab)
