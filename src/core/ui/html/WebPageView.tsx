import { useState } from 'react'
import { LauncherService } from '../../device/launcher'
import { services } from '../../services'
import { t } from '../../translations/texts'
import { Button } from '../Button'
import { TextSkeleton } from '../screens/Skeletons'
import styles from './WebPageView.module.css'

/**
 * A page of a web site, in a frame of its own where no script runs. What opens a new window opens outside. A site can
 * forbid frames, and nobody tells us then: the browser is always offered too.
 */
export function WebPageView({ address, title }: { address: string; title: string }) {
  const [loaded, setLoaded] = useState(false)
  return (
    <>
      <Button look="text" small name="browser_button" onClick={() => services.get(LauncherService).launchUrl(address)}>
        {t('core.common.in_browser')}
      </Button>
      {!loaded && <TextSkeleton />}
      <iframe
        className={loaded ? styles.page : styles.coming}
        src={address}
        title={title || new URL(address).hostname}
        sandbox="allow-same-origin allow-popups allow-popups-to-escape-sandbox"
        referrerPolicy="no-referrer"
        onLoad={() => setLoaded(true)}
      />
    </>
  )
}
