import { startWith, switchMap } from 'rxjs'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { ActionButton } from '../../core/ui/ActionButton'
import { Button } from '../../core/ui/Button'
import { Card } from '../../core/ui/Card'
import { defineSection } from '../menu/homeSection'
import { type AppUpdateInfo, AppUpdateService } from './appUpdate'
import styles from './updateSection.module.css'

interface Offer {
  update: AppUpdateInfo | null
  /** Of a build for testers: whether he has logged in. */
  tester?: 'signedIn' | 'signedOut'
}

/** Offers a newer app that isn't required, and testers their log-in. */
export const updateSection = defineSection<Offer>({
  watch: () => {
    const updates = services.get(AppUpdateService)
    return updates.availableUpdates.pipe(
      switchMap(async (update): Promise<Offer> => {
        if (await updates.isTesterSignedIn()) return { update, tester: 'signedIn' }
        return { update, tester: (await updates.isTesterAccountRequired()) ? 'signedOut' : undefined }
      }),
      startWith<Offer>({ update: null }),
    )
  },
  body: ({ data }) => (data.update || data.tester === 'signedOut' ? <UpdateCard {...data} /> : null),
})

function UpdateCard({ tester }: Offer) {
  const updates = services.get(AppUpdateService)
  const signIn = () => updates.testerSignIn().catch(() => undefined)
  const signOut = () => updates.testerSignOut().catch(() => undefined)
  return (
    <Card className={styles.card}>
      <strong>{t('core.update.home.title')}</strong>
      <p>{t(tester ? 'core.update.home.tester.message' : 'core.update.home.message')}</p>
      {tester !== 'signedOut' && (
        <ActionButton name="update_button" run={() => updates.performOptionalUpdate()}>
          {t('core.update.home.action')}
        </ActionButton>
      )}
      {tester === 'signedIn' && (
        <Button name="tester_sign_out_button" look="text" onClick={signOut}>
          {t('core.update.home.tester.sing_out')}
        </Button>
      )}
      {tester === 'signedOut' && (
        <Button name="tester_sign_in_button" onClick={signIn}>
          {t('core.update.home.tester.sign_in')}
        </Button>
      )}
    </Card>
  )
}
