import { showQuestion } from '../../core/dialogs/dialogs'
import { services } from '../../core/services'
import type { Act } from '../../core/ui/screens/screenModel'
import { UserSessionService } from './userSessionService'

type Question = Parameters<typeof showQuestion>[0]

/** A step that can't be passed over has one way back: out of the account, if the member agrees. */
export async function leaveByLogOut(act: Act, question: Question) {
  if (await showQuestion({ ...question, destructive: true }))
    await act(() => services.get(UserSessionService).logoutUser())
  return false
}
