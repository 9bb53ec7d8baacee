import { merge, of } from 'rxjs'
import { showErrorDialog } from '../../core/dialogs/dialogs'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { t } from '../../core/translations/texts'
import { Card } from '../../core/ui/Card'
import { Picture } from '../../core/ui/pictures/Picture'
import { defineSection } from '../menu/homeSection'
import styles from './homeSection.module.css'
import { openRefueling } from './openRefueling'
import type { PendingRefueling } from './pendingRefueling'
import { RefuelingRepository } from './refuelingRepository'
import { followUnanswered } from './runningRefueling'

const isMember = () => services.get(VyrAuthorizationService).isAuthorized

/** Pay at the pump: begin, or go back to what runs. */
export const refuelingSection = defineSection<PendingRefueling | null>({
  watch: (_, seen) =>
    isMember()
      ? merge(services.get(RefuelingRepository).followPendingRefueling(seen), followUnanswered(seen))
      : of(null),
  refresh: () => {
    const refueling = services.get(RefuelingRepository)
    return [refueling.refreshSettings(), ...(isMember() ? [refueling.refreshPendingRefueling()] : [])]
  },
  body: ({ data: pending }) => (
    <Card name="refueling_tap" className={styles.card} onClick={() => openRefueling(pending).catch(showErrorDialog)}>
      <span className={styles.words}>
        <span className={styles.title}>
          <strong>{t(pending ? 'ext.refueling.home.pending.title' : 'ext.refueling.home.title')}</strong>
          {pending && <em>{t('ext.refueling.home.pending.progress')}</em>}
        </span>
        <span className={styles.message}>
          {t(pending ? 'ext.refueling.home.pending.message' : 'ext.refueling.home.message')}
        </span>
      </span>
      <Picture name={pending ? 'refueling/home_pending_icon' : 'refueling/home_icon'} eager />
    </Card>
  ),
})
