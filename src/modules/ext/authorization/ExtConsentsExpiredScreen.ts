import { t } from '../../../core/translations/texts'
import { consentsExpiredScreen } from '../../authorization/consentsExpiredScreen'

export const ExtConsentsExpiredScreen = consentsExpiredScreen({
  texts: 'ext.authorization.consents_expired',
  marketing: 'ext.authorization.consents_expired.marketing.message',
  leaving: () => ({
    title: t('ext.authorization.consents_expired.cancel.title'),
    message: t('ext.authorization.consents_expired.cancel.message'),
    confirmLabel: t('ext.authorization.consents_expired.cancel.logout'),
    cancelLabel: t('ext.authorization.consents_expired.cancel.cancel'),
  }),
})
