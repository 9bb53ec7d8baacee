import { showQuestion } from '../../core/dialogs/dialogs'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import type { Act } from '../../core/ui/screens/screenModel'
import { UserSessionService } from './userSessionService'

export async function askToLogOut(act: Act) {
  const sure = await showQuestion({
    title: t('customer.profile.log_out_question.title'),
    message: t('customer.profile.log_out_question.message'),
    confirmLabel: t('customer.profile.log_out_question.confirm'),
    cancelLabel: t('customer.profile.log_out_question.cancel'),
    destructive: true,
  })
  if (sure) await act(() => services.get(UserSessionService).logoutUser())
}
