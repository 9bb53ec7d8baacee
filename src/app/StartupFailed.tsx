import { useState } from 'react'
import { DatabaseFullException } from '../core/database/errors'
import { NetworkException, ServiceUnavailableException } from '../core/errors'
import { editedText, t } from '../core/translations/texts'
import { Icon } from '../core/ui/pictures/Icon'
import { Picture } from '../core/ui/pictures/Picture'
import { useFeedback } from '../core/ui/screens/phoneHooks'
import { resetApp } from './resetApp'
import styles from './StartupFailed.module.css'

export class UnsupportedDeviceException extends Error {}

// The table has these in English alone until the editors' own have come.
const texts = {
  title: 'Etwas ist schiefgelaufen ...',
  message: 'Die App konnte nicht gestartet werden. Versuch es bitte noch einmal.',
  full: 'Auf diesem Gerät ist kein Speicherplatz mehr frei. Lösch zum Beispiel ein paar Videos, und versuch es noch einmal.',
  reset: 'App zurücksetzen',
  resetHint: 'Hilft das nicht, setz die App zurück: Danach loggst du dich neu ein. Punkte und Coupons bleiben dir.',
}

/** Begins the keys of this edition's words. The settings may be the very thing that is missing. */
const family = () => (globalThis.settings?.edition === 'platform' ? 'core' : 'ext.core')

function messageOf(error: unknown) {
  if (error instanceof UnsupportedDeviceException) return t('core.errors.device.not_supported')
  if (error instanceof ServiceUnavailableException) return t(`${family()}.maintenance.in_progress`)
  if (error instanceof DatabaseFullException) return texts.full
  return editedText(`${family()}.startup.error.message`) ?? texts.message
}

/** Stands without anything that the start brings: services, database, navigation. */
export function StartupFailed({ error }: { error: unknown }) {
  const [resetting, setResetting] = useState(false)
  useFeedback('error')
  const isUnsupported = error instanceof UnsupportedDeviceException
  if (isUnsupported && family() === 'ext.core')
    return (
      <main className={`${styles.screen} ${styles.unsupported}`}>
        <Picture name="ext/tracking_logo" alt="Ruvo Extras" eager />
        <section>
          <Icon name="core/information_icon" />
          <h1>{t('ext.core.startup.unsupported_device.title')}</h1>
          <p>{t('ext.core.startup.unsupported_device.message')}</p>
        </section>
      </main>
    )
  const reset = async () => {
    setResetting(true)
    await resetApp()
    location.reload()
  }
  return (
    <main className={styles.screen}>
      <svg viewBox="0 0 48 48" width="96" aria-hidden="true" data-key="startup_failed_screen_image">
        <path d="M24 2H42a4 4 0 0 1 4 4V24A22 22 0 1 1 24 2Z" fill="#DCEBFF" />
        <path d="M24 13v14M24 34v1" stroke="#0C479D" strokeWidth="4" strokeLinecap="round" />
      </svg>
      <h1 data-key="startup_failed_screen_title">{editedText(`${family()}.startup.error.title`) ?? texts.title}</h1>
      <p data-key="startup_failed_screen_message">{messageOf(error)}</p>
      {!isUnsupported && (
        <button
          type="button"
          name="retry_button"
          data-key="startup_failed_screen_retry_button"
          disabled={resetting}
          onClick={() => location.reload()}
        >
          {t(`${family()}.startup.error.retry`)}
        </button>
      )}
      {!isUnsupported && !(error instanceof NetworkException) && (
        <>
          <p className={styles.hint}>{texts.resetHint}</p>
          <button
            type="button"
            name="reset_app_button"
            data-key="startup_failed_screen_reset_button"
            disabled={resetting}
            onClick={reset}
          >
            {editedText(`${family()}.startup.error.reset`) ?? texts.reset}
          </button>
        </>
      )}
    </main>
  )
}
