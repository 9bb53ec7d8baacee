import { spend } from '../../../core/changes/spend'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { forgetBiometrics } from '../../authorization/forgetBiometrics'
import { CustomerBackend } from '../customerBackend'
import { CustomerService } from '../customerService'

/** After a lost answer, nobody can say which password holds. */
export const changePassword = (newPassword: string, currentPassword: string) =>
  services.get(CustomerService).change((backend) =>
    spend({
      name: 'password change',
      send: () => backend.changePassword(newPassword, currentPassword),
      changes: [],
      // What is kept behind the member's face or finger holds the old one.
      reread: forgetBiometrics,
      unclear: t('customer.password_change.unclear'),
    }),
  )

/** Empties the account at the back end; the log-out is the caller's. */
export const clearCustomerData = () =>
  spend({
    name: 'account deletion',
    send: () => services.get(CustomerBackend).clearData(),
    changes: [],
    reread: () => undefined,
    unclear: t('customer.profile.delete_account_question.unclear'),
  })
