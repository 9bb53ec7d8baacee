import { showErrorDialog, showQuestion, showSuccessSheet } from '../../core/dialogs/dialogs'
import { UnclearOutcomeException } from '../../core/errors'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Card } from '../../core/ui/Card'
import type { Act } from '../../core/ui/screens/screenModel'
import { askToLogOut } from '../authorization/askToLogOut'
import { LocalAuthorizationService } from '../authorization/localAuthorization'
import { UserSessionService } from '../authorization/userSessionService'
import styles from './AccountActions.module.css'
import { clearCustomerData } from './changes/sentOnce'

interface Props {
  texts: 'customer.profile' | 'ext.customer.profile'
  /** What the member reads when his account has gone. */
  farewell: () => { title?: string; message: string }
  act: Act
}

/** The ways out of the account, at the end of the profile. */
export function AccountActions({ act, ...edition }: Props) {
  const { texts } = edition
  // In the brand's edition both have one key.
  const key = texts === 'ext.customer.profile' && { 'data-key': 'customer_profile_action_item_tap_gesture' }
  return (
    <div className={styles.actions}>
      <Card name="logout_button" onClick={() => askToLogOut(act, texts)} {...key}>
        {t(`${texts}.log_out`)}
      </Card>
      <Card
        name="delete_account_button"
        className={styles.destructive}
        onClick={() => deleteAccount(act, edition)}
        {...key}
      >
        {t(`${texts}.delete_account`)}
      </Card>
    </div>
  )
}

async function deleteAccount(act: Act, { texts, farewell }: Omit<Props, 'act'>) {
  const sure = await showQuestion({
    title: t(`${texts}.delete_account_question.title`),
    message: t(`${texts}.delete_account_question.message`),
    confirmLabel: t(`${texts}.delete_account_question.confirm`),
    cancelLabel: t(`${texts}.delete_account_question.cancel`),
    destructive: true,
  })
  if (!sure) return
  let deleted = false
  let unclear: unknown
  await act(async () => {
    if (!(await services.get(LocalAuthorizationService).confirm())) return
    try {
      await clearCustomerData()
    } catch (error) {
      // Perhaps there is no such account any more: then its next log-in tells.
      if (!(error instanceof UnclearOutcomeException)) throw error
      unclear = error
    }
    await services.get(UserSessionService).logoutUser({ toLogin: false, clearBiometrics: true })
    deleted = true
  })
  if (unclear) await showErrorDialog(unclear)
  else if (deleted) {
    const { message, title } = farewell()
    await showSuccessSheet(message, { title })
  }
}
