import { useState } from 'react'
import { NetworkException, ServiceUnavailableException } from '../core/network/errors'
import { useFeedback } from '../core/ui/screens/phoneHooks'
import { resetApp } from './resetApp'
import styles from './StartupFailed.module.css'

export class UnsupportedDeviceException extends Error {}

// The app's texts may be the very thing that failed.
const texts = {
  title: 'Etwas ist schiefgelaufen ...',
  message: 'Die App konnte nicht gestartet werden. Versuch es bitte noch einmal.',
  maintenance: 'Wir warten gerade unsere Server. Versuch es bitte in ein paar Minuten noch einmal.',
  retry: 'Erneut versuchen',
  reset: 'App zurücksetzen',
  resetHint: 'Hilft das nicht, setz die App zurück: Danach loggst du dich neu ein. Punkte und Coupons bleiben dir.',
  unsupportedTitle: 'Gerät nicht unterstützt',
  unsupported:
    'Die Ruvo Extras App kann auf diesem Gerät leider nicht genutzt werden. Bitte logge dich über ein Smartphone ein.',
}

/** Stands without anything that the start brings: services, texts, pictures, navigation. */
export function StartupFailed({ error }: { error: unknown }) {
  const [resetting, setResetting] = useState(false)
  useFeedback('error')
  if (error instanceof UnsupportedDeviceException)
    return (
      <main className={styles.screen}>
        <h1>{texts.unsupportedTitle}</h1>
        <p>{texts.unsupported}</p>
      </main>
    )
  const reset = async () => {
    setResetting(true)
    await resetApp()
    location.reload()
  }
  return (
    <main className={styles.screen}>
      <svg viewBox="0 0 48 48" width="96" aria-hidden="true">
        <path d="M24 2H42a4 4 0 0 1 4 4V24A22 22 0 1 1 24 2Z" fill="#DCEBFF" />
        <path d="M24 13v14M24 34v1" stroke="#0C479D" strokeWidth="4" strokeLinecap="round" />
      </svg>
      <h1 data-key="startup_failed_screen_title">{texts.title}</h1>
      <p data-key="startup_failed_screen_message">
        {error instanceof ServiceUnavailableException ? texts.maintenance : texts.message}
      </p>
      <button
        type="button"
        name="retry_button"
        data-key="startup_failed_screen_retry_button"
        disabled={resetting}
        onClick={() => location.reload()}
      >
        {texts.retry}
      </button>
      {!(error instanceof NetworkException) && (
        <>
          <p className={styles.hint}>{texts.resetHint}</p>
          <button
            type="button"
            name="reset_app_button"
            data-key="startup_failed_screen_reset_button"
            disabled={resetting}
            onClick={reset}
          >
            {texts.reset}
          </button>
        </>
      )}
    </main>
  )
}
