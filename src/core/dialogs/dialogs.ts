import type { ReactNode } from 'react'
import type { AnalyticsItem } from '../analytics'
import { NavigationService } from '../navigation/navigationService'
import { dialog, sheet } from '../navigation/route'
import { NoConnectionException, RequestCancelledException, UnauthorizedException } from '../network/errors'
import { services } from '../services'
import { VyrAuthorizationService } from '../session'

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
export const successSheet = sheet<SuccessSheetArguments>('success', { dismissible: false })
export const questionSheet = sheet<QuestionDialogArguments, boolean>('question')
export const actionsSheet = sheet<ActionsSheetArguments, ActionSheetItem>('actions', { dismissible: false })

const navigation = () => services.get(NavigationService)

/** While the member reads that there is no network. */
let offline: Promise<void> | undefined

/** It ended because the member has left. That his session is over he reads at the log-in. */
const hasLeft = (error: unknown) =>
  error instanceof RequestCancelledException ||
  (error instanceof UnauthorizedException && !services.find(VyrAuthorizationService)?.isAuthorized)

/**
 * Says what went wrong and what to do; done when the member has read it. Without an error there is nothing to say, nor of
 * a call of a member who has left. That the network is missing is said once, however many calls have noticed.
 */
export const showErrorDialog = async (error?: unknown, title?: string) => {
  if (error == null || hasLeft(error)) return
  const shown = () => navigation().showSheet(errorDialog, { error, ...(title && { title }) })
  if (!(error instanceof NoConnectionException)) return shown()
  offline ??= shown().finally(() => {
    offline = undefined
  })
  await offline
}

/** Done when the member has read it. */
export const showSuccessSheet = (message?: string, options?: Omit<SuccessSheetArguments, 'message'>) =>
  navigation().showSheet(successSheet, { ...options, ...(message && { message }) })

/** Whether the member confirmed. */
export const showQuestion = async (question: QuestionDialogArguments) =>
  (await navigation().showSheet(questionDialog, question)) === true

/** The chosen one of `items`, or nothing. */
export const showActions = <Item extends ActionSheetItem>(actions: ActionsSheetArguments<Item>) =>
  navigation().showSheet(actionsSheet, actions) as Promise<Item | undefined>
