import { useState } from 'react'
import { Spinner } from '../Spinner'
import styles from './WebPageView.module.css'

/** A page of a web site, in a frame of its own where no script runs. What opens a new window opens outside. */
export function WebPageView({ address, title }: { address: string; title: string }) {
  const [loaded, setLoaded] = useState(false)
  return (
    <>
      <iframe
        className={styles.page}
        src={address}
        title={title}
        sandbox="allow-same-origin allow-popups allow-popups-to-escape-sandbox"
        referrerPolicy="no-referrer"
        onLoad={() => setLoaded(true)}
      />
      {!loaded && <Spinner />}
    </>
  )
}
