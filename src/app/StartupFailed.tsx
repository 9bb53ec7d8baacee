import { t } from '../core/translations/texts'
import { Button } from '../core/ui/Button'
import { Icon } from '../core/ui/Icon'
import { Logo } from '../core/ui/Logo'
import { useFeedback } from '../core/ui/phoneHooks'
import { StateView } from '../core/ui/StateView'
import styles from './StartupFailed.module.css'

export class UnsupportedDeviceException extends Error {}

export function StartupFailed({ error }: { error: unknown }) {
  useFeedback('error')
  if (error instanceof UnsupportedDeviceException) return <UnsupportedDevice />
  return (
    <StateView
      picture="core/error_large"
      title={t('core.startup.error.title')}
      message={t('core.startup.error.message')}
    >
      <Button onClick={() => location.reload()}>{t('ext.core.startup.error.retry')}</Button>
    </StateView>
  )
}

const UnsupportedDevice = () => (
  <div className={styles.screen}>
    <Logo />
    <section>
      <Icon name="core/information_icon" />
      <div>
        <h1>{t('ext.core.startup.unsupported_device.title')}</h1>
        <p>{t('ext.core.startup.unsupported_device.message')}</p>
      </div>
    </section>
  </div>
)
