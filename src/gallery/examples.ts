import type { ReactNode } from 'react'

/** A view in its states, by name. */
export type Examples = Record<string, ReactNode>
