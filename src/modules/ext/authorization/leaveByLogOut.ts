import { showQuestion } from '../../../core/dialogs/dialogs'
import { services } from '../../../core/services'
import { UserSessionService } from '../../authorization/userSessionService'

/** A step that can't be passed over has one way back: out of the account, if the member agrees. */
export async function leaveByLogOut(question: Parameters<typeof showQuestion>[0]) {
  if (await showQuestion({ ...question, destructive: true })) await services.get(UserSessionService).logoutUser()
  return false
}
