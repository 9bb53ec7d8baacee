import { showErrorDialog } from '../../../core/dialogs/dialogs'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import { Animation } from '../../../core/ui/pictures/Animation'
import { defineSheet } from '../../../core/ui/screens/sheet'
import { UserSessionService } from '../../authorization/userSessionService'

/** The back end has already sent a mail with a link to set a new password. */
export const ExtPasswordExpiredSheet = defineSheet<{ login: string }>({
  centred: true,
  feedback: 'warning',
  body: ({ args: { login }, close }) => (
    <>
      <div
        style={{ display: 'grid', justifyItems: 'center' }}
        data-key="authorization_password_expired_sheet_animation"
      >
        <Animation name="core/success_small" />
      </div>
      <h2>{t('ext.authorization.password_expired.title')}</h2>
      <p style={{ marginBottom: 24 }}>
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
