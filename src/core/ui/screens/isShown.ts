import { createContext } from 'react'

/** No other page lies over the one that a view stands on. */
export const IsShown = createContext(true)
