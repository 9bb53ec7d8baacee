import { type ImgHTMLAttributes, useEffect, useRef, useState } from 'react'
import { Subscription } from 'rxjs'
import type { CachedFileStore } from '../files/cachedFileStore'
import styles from './StoredImage.module.css'
import { whenNear } from './whenNear'

interface Props extends Omit<ImgHTMLAttributes<HTMLImageElement>, 'src' | 'alt' | 'onError'> {
  store: CachedFileStore
  file: string
  /** There is none, or it can't be shown. */
  fail: () => void
}

/** A picture from a store, fetched when it is about to be seen. Each file needs a view of its own: give it a `key`. */
export function StoredImage({ store, file, fail, className = '', ...rest }: Props) {
  const [address, setAddress] = useState(() => store.ready(file))
  const place = useRef<HTMLImageElement>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the file's own component, which shows it once
  useEffect(() => {
    if (!place.current) return
    const shown = new Subscription()
    // Only what is about to be seen is worth the member's data.
    shown.add(
      whenNear(place.current, () => {
        shown.add(store.watchAddress(file).subscribe({ next: setAddress, error: fail }))
      }),
    )
    return () => shown.unsubscribe()
  }, [])
  // One that is at hand is simply there; any other comes softly.
  const [comes, setComes] = useState(address ? '' : styles.waiting)
  return (
    <img
      ref={place}
      src={address}
      alt=""
      className={`${className} ${comes}`}
      onLoad={() => comes && setComes(styles.arrived)}
      onError={() => {
        store.refuse(file)
        fail()
      }}
      {...rest}
    />
  )
}
