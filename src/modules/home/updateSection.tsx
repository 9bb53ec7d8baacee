import { useState } from 'react'
import { startWith } from 'rxjs'
import { type AppUpdateInfo, AppUpdateService } from '../../core/device/appUpdate'
import { showErrorDialog } from '../../core/dialogs/dialogs'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { Card } from '../../core/ui/Card'
import { defineSection } from './homeSection'
import styles from './updateSection.module.css'

/** Offers a newer app that isn't required. */
export const updateSection = defineSection<AppUpdateInfo | null>({
  watch: () => services.get(AppUpdateService).availableUpdates.pipe(startWith<AppUpdateInfo | null>(null)),
  body: ({ data: update }) => update && <UpdateCard />,
})

function UpdateCard() {
  const [busy, setBusy] = useState(false)
  const update = async () => {
    setBusy(true)
    await services.get(AppUpdateService).performOptionalUpdate().catch(showErrorDialog)
    setBusy(false)
  }
  return (
    <Card className={styles.card}>
      <strong>{t('core.update.home.title')}</strong>
      <p>{t('core.update.home.message')}</p>
      <Button name="update_button" busy={busy} onClick={update}>
        {t('core.update.home.action')}
      </Button>
    </Card>
  )
}
