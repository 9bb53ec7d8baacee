import type { ComponentType } from 'react'
import type { TextKey } from '../translations/texts'
import type { VyrScreenModel } from './screenModel'

export interface ScreenDefinition<M extends VyrScreenModel, A> {
  model: (args: A) => M
  title: TextKey
  /** Open to guests too. */
  public?: boolean
  /** detail: the body reaches to the top and brings its own way back. */
  kind?: 'list' | 'detail' | 'form'
  /** Stands under the title in every state, such as tabs. */
  top?: ComponentType<{ model: M }>
  /** The shape of what comes, shown while the model is busy. */
  loading?: ComponentType
  empty?: (model: M) => { text: TextKey; picture: string } | false
  body: ComponentType<{ model: M }>
}

/** A screen as its routes know it: by its arguments alone. */
export interface Screen<A> {
  readonly definition: ScreenDefinition<VyrScreenModel, A>
}

export const defineScreen = <M extends VyrScreenModel, A = void>(definition: ScreenDefinition<M, A>): Screen<A> => ({
  definition: definition as unknown as ScreenDefinition<VyrScreenModel, A>,
})
