import type { ComponentType } from 'react'
import type { Feedback } from '../../device/phone'
import type { TextKey } from '../../translations/texts'
import type { PictureName } from '../pictures/Picture'
import type { VyrScreenModel } from './screenModel'
import type { Close } from './sheet'

export interface ScreenDefinition<M extends VyrScreenModel, A, R = void> {
  /** `close` leaves the screen, with an answer for whoever opened it. */
  model: (args: A, close: Close<R>) => M
  title: TextKey | ((model: M) => string)
  /** What the bar says when the page's `ScreenHead` is scrolled away: another title, or a line under it. */
  scrolled?: (model: M) => { title?: string; subtitle?: string }
  /** The title waits for nothing that the model loads; or what stands in its place until that is there. */
  titleAtOnce?: boolean | TextKey
  /** Open to guests too. */
  public?: boolean
  /** What guests see of a screen that isn't public, with the ways to log in; its title, where it isn't a plain text. */
  guest?: { title?: TextKey; text?: TextKey; picture?: PictureName }
  /** The member feels the outcome that this screen tells of. */
  feedback?: Feedback
  /** What it shows stays out of the task switcher and of screenshots. Fields for passwords and codes see to it themselves. */
  wantsPrivacyScreen?: boolean
  /**
   * columns: a list, two side by side on a large screen. detail: the body reaches to the top and brings its own way back.
   */
  kind?: 'list' | 'columns' | 'detail' | 'form'
  /** start: the title stands large beside the way back. close: a cross at the end takes the place of the way back. */
  bar?: 'start' | 'close' | { cancel: TextKey }
  /** The controls of its bar have keys of their own, and others while it loads or has failed. */
  keyedBar?: boolean
  /** Its states have shorter keys, such as "…_error". */
  briefStates?: true
  /** Takes the place of the bar, in every state; null for a screen that has none. */
  head?: ComponentType<{ model: M }> | null
  /** Stands over the foot in every state, such as the main menu's tabs. */
  foot?: ComponentType<{ model: M }>
  /** Icon buttons at the end of the bar. */
  actions?: ComponentType<{ model: M }>
  /** Stands under the title in every state, such as tabs. */
  top?: ComponentType<{ model: M }>
  /** The shape of what comes, shown while the model is busy; without one, that of its kind. */
  loading?: ComponentType
  /** The body stands in every state, and says in its place what is on its way or has failed: the rest of it works. */
  ownStates?: true
  empty?: (model: M) => { text: TextKey; picture: PictureName } | false
  body: ComponentType<{ model: M }>
  /** What to do next, in a panel at the foot that stays in view. */
  panel?: ComponentType<{ model: M }>
}

/** A screen as its routes know it: by its arguments and its answer. */
export interface Screen<A, R = void> {
  readonly definition: ScreenDefinition<VyrScreenModel, A, R>
}

export const defineScreen = <M extends VyrScreenModel, A = void, R = void>(
  definition: ScreenDefinition<M, A, R>,
): Screen<A, R> => ({ definition: definition as unknown as ScreenDefinition<VyrScreenModel, A, R> })
