import type { ReactNode } from 'react'
import type { AnalyticsItem } from '../analytics'
import { dialog, sheet } from '../navigation/route'

/** What the taps on a message are about; else it is what the page under it is about. */
interface Sourced {
  source?: AnalyticsItem
}

export interface ErrorDialogArguments extends Sourced {
  title?: string
  error: unknown
}
export interface ErrorSheetArguments extends Sourced {
  title?: string
  error?: unknown
  actionLabel?: string
}
export interface SuccessSheetArguments extends Sourced {
  title?: string
  message?: string
  actionLabel?: string
  /** Under this name analytics count the button's taps. */
  actionId?: string
}
export interface QuestionDialogArguments extends Sourced {
  title?: string
  message: string
  confirmLabel?: string
  cancelLabel?: string
  /** What is confirmed can't be undone. */
  destructive?: boolean
}
export interface ActionSheetItem {
  label: string
  /** Under this name analytics count its taps. */
  name?: string
  destructive?: boolean
  primary?: boolean
}
export interface ActionsSheetArguments<Item extends ActionSheetItem = ActionSheetItem> extends Sourced {
  title?: string
  items: readonly Item[]
  cancelLabel?: string
  footer?: ReactNode
}

export const errorDialog = dialog<ErrorDialogArguments>('error')
export const questionDialog = dialog<QuestionDialogArguments, boolean>('question')
export const errorSheet = sheet<ErrorSheetArguments>('error')
export const successSheet = sheet<SuccessSheetArguments, boolean>('success', { dismissible: false })
export const questionSheet = sheet<QuestionDialogArguments, boolean>('question')
export const actionsSheet = sheet<ActionsSheetArguments, ActionSheetItem>('actions', { dismissible: false })
