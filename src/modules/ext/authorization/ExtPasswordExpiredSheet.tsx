import { showErrorDialog } from '../../../core/dialogs/dialogs'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import { defineSheet } from '../../../core/ui/screens/sheet'
import { UserSessionService } from '../../authorization/userSessionService'

/** The back end has already sent a mail with a link to set a new password. */
export const ExtPasswordExpiredSheet = defineSheet<{ login: string }>({
  picture: 'core/success_small',
  feedback: 'warning',
  title: () => t('ext.authorization.password_expired.title'),
  body: ({ args: { login }, close }) => (
    <>
      <p style={{ textAlign: 'center', marginBottom: 24 }}>
        {t('ext.authorization.password_expired.message.prefix')}
        <strong>{login}</strong>
        {t('ext.authorization.password_expired.message.suffix')}
      </p>
      <Button
        name="login_button"
        onClick={() => {
          close()
          services.get(UserSessionService).logoutUser().catch(showErrorDialog)
        }}
      >
        {t('ext.authorization.password_expired.action')}
      </Button>
    </>
  ),
})
