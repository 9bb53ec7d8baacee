import { NoConnectionException, RequestCancelledException, UnauthorizedException } from '../errors'
import { NavigationService } from '../navigation/navigationService'
import { services } from '../services'
import { VyrAuthorizationService } from '../session'
import {
  type ActionSheetItem,
  type ActionsSheetArguments,
  actionsSheet,
  type ErrorDialogArguments,
  errorDialog,
  type QuestionDialogArguments,
  questionDialog,
  type SuccessSheetArguments,
  successSheet,
} from './routes'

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
export const showErrorDialog = async (error?: unknown, options?: Omit<ErrorDialogArguments, 'error'>) => {
  if (error == null || hasLeft(error)) return
  const shown = () => navigation().showSheet(errorDialog, { ...options, error })
  if (!(error instanceof NoConnectionException)) return shown()
  offline ??= shown().finally(() => {
    offline = undefined
  })
  await offline
}

/** Done when the member has read it; true if he has tapped its button. */
export const showSuccessSheet = (message?: string, options?: Omit<SuccessSheetArguments, 'message'>) =>
  navigation().showSheet(successSheet, { ...options, ...(message && { message }) })

/** Whether the member confirmed. */
export const showQuestion = async (question: QuestionDialogArguments) =>
  (await navigation().showSheet(questionDialog, question)) === true

/** The chosen one of `items`, or nothing. */
export const showActions = <Item extends ActionSheetItem>(actions: ActionsSheetArguments<Item>) =>
  navigation().showSheet(actionsSheet, actions) as Promise<Item | undefined>
