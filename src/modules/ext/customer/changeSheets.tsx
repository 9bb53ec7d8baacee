import { showSuccessSheet } from '../../../core/dialogs/dialogs'
import { t } from '../../../core/translations/texts'
import { namesChangeSheet, passwordChangeSheet } from '../../customer/changes/changeSheets'

export const extCustomerNamesChangeSheet = namesChangeSheet({ texts: 'ext.customer.names_change', byForm: false })

export const extCustomerPasswordChangeSheet = passwordChangeSheet({
  texts: 'ext.customer.password_change',
  done: () => showSuccessSheet(t('ext.customer.password_change.success')),
})
