import { useState } from 'react'
import { TextSkeleton } from '../screens/Skeletons'
import styles from './WebPageView.module.css'

/** A page of a web site, in a frame of its own where no script runs. What opens a new window opens outside. */
export function WebPageView({ address, title }: { address: string; title: string }) {
  const [loaded, setLoaded] = useState(false)
  return (
    <>
      {!loaded && <TextSkeleton />}
      <iframe
        className={loaded ? styles.page : styles.coming}
        src={address}
        title={title}
        sandbox="allow-same-origin allow-popups allow-popups-to-escape-sandbox"
        referrerPolicy="no-referrer"
        onLoad={() => setLoaded(true)}
      />
    </>
  )
}
