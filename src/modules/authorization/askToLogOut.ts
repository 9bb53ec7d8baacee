import { showQuestion } from '../../core/dialogs/dialogs'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import type { Act } from '../../core/ui/screens/screenModel'
import { UserSessionService } from './userSessionService'

export async function askToLogOut(act: Act, texts: 'customer.profile' | 'ext.customer.profile' = 'customer.profile') {
  const sure = await showQuestion({
    title: t(`${texts}.log_out_question.title`),
    message: t(`${texts}.log_out_question.message`),
    confirmLabel: t(`${texts}.log_out_question.confirm`),
    cancelLabel: t(`${texts}.log_out_question.cancel`),
    destructive: true,
  })
  if (sure) await act(() => services.get(UserSessionService).logoutUser())
}
