import { createContext } from 'react'

/** For a screen that holds others: no other page lies over it. */
export const IsShown = createContext(true)
