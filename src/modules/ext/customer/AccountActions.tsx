import { showQuestion, showSuccessSheet } from '../../../core/dialogs/dialogs'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Card } from '../../../core/ui/Card'
import type { Act } from '../../../core/ui/screens/screenModel'
import { askToLogOut } from '../../authorization/askToLogOut'
import { LocalAuthorizationService } from '../../authorization/localAuthorization'
import { UserSessionService } from '../../authorization/userSessionService'
import { CustomerService } from '../../customer/customerService'
import styles from './AccountActions.module.css'

/** The ways out of the account, at the end of the profile. */
export const AccountActions = ({ act }: { act: Act }) => (
  <div className={styles.actions}>
    <Card name="logout_button" onClick={() => askToLogOut(act)}>
      {t('ext.customer.profile.log_out')}
    </Card>
    <Card name="delete_account_button" className={styles.destructive} onClick={() => deleteAccount(act)}>
      {t('ext.customer.profile.delete_account')}
    </Card>
  </div>
)

async function deleteAccount(act: Act) {
  const sure = await showQuestion({
    title: t('ext.customer.profile.delete_account_question.title'),
    message: t('ext.customer.profile.delete_account_question.message'),
    confirmLabel: t('ext.customer.profile.delete_account_question.confirm'),
    cancelLabel: t('ext.customer.profile.delete_account_question.cancel'),
    destructive: true,
  })
  if (!sure) return
  let deleted = false
  await act(async () => {
    if (!(await services.get(LocalAuthorizationService).confirm())) return
    await services.get(CustomerService).clearData()
    await services.get(UserSessionService).logoutUser({ toLogin: false, clearBiometrics: true })
    deleted = true
  })
  if (deleted)
    await showSuccessSheet(t('ext.customer.profile.delete_account_question.success.message'), {
      title: t('ext.customer.profile.delete_account_question.success.title'),
    })
}
