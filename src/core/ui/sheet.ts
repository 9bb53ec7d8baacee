import type { ComponentType } from 'react'
import type { VyrScreenModel } from './screenModel'

/** Closes the sheet that it was given to, once, with the answer. */
export type Close<R> = (result?: R) => void

export interface SheetDefinition<M, A, R> {
  /** Lives as long as the sheet. */
  model?: (args: A, close: Close<R>) => M
  title?: (args: A) => string
  /** Stands in the middle and asks for an answer: a tap beside it doesn't close it. */
  dialog?: boolean
  body: ComponentType<{ model: M; args: A; close: Close<R> }>
}

/** A sheet as the registry knows it: by its arguments and its answer. */
export interface SheetScreen<A, R> {
  readonly sheet: SheetDefinition<VyrScreenModel | undefined, A, R>
}

export const defineSheet = <A = void, R = void, M extends VyrScreenModel | undefined = undefined>(
  sheet: SheetDefinition<M, A, R>,
): SheetScreen<A, R> => ({ sheet: sheet as unknown as SheetDefinition<VyrScreenModel | undefined, A, R> })
