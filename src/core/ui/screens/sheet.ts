import type { ComponentType, ReactElement } from 'react'
import type { Feedback } from '../../device/phone'
import type { TextFamily, TextKey } from '../../translations/texts'
import type { Form } from '../fields/form'
import type { PictureName } from '../pictures/Picture'
import { SheetView } from './SheetView'
import type { VyrScreenModel } from './screenModel'

/** Closes the page or sheet that it was given to, once, with the answer. */
export type Close<R> = (answer?: R) => void

export interface Done {
  label?: string
  enabled: boolean
  /** Something is missing: it looks so, and a tap shows what. */
  incomplete?: boolean
  run: () => void
}

export interface SheetDefinition<M, A, R> {
  /** Lives as long as the sheet. */
  model?: (args: A, close: Close<R>) => M
  title?: (args: A, model: M) => string
  /** What it is, for those who can't see it, where neither a title nor a text says so. */
  label?: TextKey
  /** Stands over the title of a single message. An animation comes as an element. */
  picture?: PictureName | ReactElement
  /** Title and text in the middle, as a picture and a dialog have them. */
  centred?: boolean
  /** Begins the keys of its own words for "Cancel", "Clear" and "Done"; where it has none, they are the app's. */
  texts?: TextFamily<'cancel'>
  /** It leaves the page under it in reach until the member draws it up. */
  standsLow?: (args: A) => boolean
  /** Ends the key of the button that tries again, where that is one of its own. */
  retryView?: string
  /** A cross at the end, for what is only looked at; the title stands in the middle. "twice": its body has a button for it too. */
  closable?: true | 'twice'
  /** Stands before the title of one with a cross, such as a heart. */
  action?: ComponentType<{ model: M }>
  /** For a form: "Cancel" and "Done", or its own word for that, beside the title. */
  done?: (model: M, close: Close<R>) => Done
  /** For fields: its body stands in this form, and "Done" sends it, or shows what it lacks. */
  form?: (model: M) => Form
  /** The controls beside the title have keys of their own, and others while it loads or has failed. */
  keyedBar?: boolean
  /** The word for "Done" of a form, where that is another one. */
  doneLabel?: TextKey | ((model: M) => TextKey | undefined)
  /** Under this name analytics count the taps on "Done", where it has one of its own. */
  doneName?: string
  /** What stands for it in its key, where that isn't its name. */
  doneView?: string
  /** For a choice: "Cancel" beside the title, and "Clear" where it gives a way to take the choice back. */
  clear?: (model: M, args: A, close: Close<R>) => (() => void) | undefined
  /** What the member has already chosen: it counts however he leaves the sheet, but for "Cancel". */
  settled?: (model: M) => R | undefined
  /** What it shows stays out of the task switcher and of screenshots. Fields for passwords and codes see to it themselves. */
  wantsPrivacyScreen?: boolean
  /** The shape of what comes, shown while the model is busy. */
  loading?: ComponentType
  /** Its taps are about what the page that opened it is about, or what its argument `source` says. */
  ofOpener?: boolean
  /** The member feels the outcome that this sheet tells of. */
  feedback?: Feedback
  body: ComponentType<{ model: M; args: A; close: Close<R> }>
  /** What to do next, at the foot, which stays in view. */
  panel?: ComponentType<{ model: M; args: A; close: Close<R> }>
}

/** A sheet as the registry knows it: by its arguments and its answer. It brings its frame along. */
export interface SheetScreen<A, R> {
  readonly View: typeof SheetView
  readonly sheet: SheetDefinition<VyrScreenModel | undefined, A, R>
}

export const defineSheet = <A = void, R = void, M extends VyrScreenModel | undefined = undefined>(
  sheet: SheetDefinition<M, A, R>,
): SheetScreen<A, R> => ({
  View: SheetView,
  sheet: sheet as unknown as SheetDefinition<VyrScreenModel | undefined, A, R>,
})
