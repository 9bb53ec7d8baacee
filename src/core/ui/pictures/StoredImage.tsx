import { type ImgHTMLAttributes, useContext, useEffect, useRef, useState } from 'react'
import { Subscription, switchMap } from 'rxjs'
import { visits } from '../../device/lifecycle'
import type { CachedFileStore } from '../../files/cachedFileStore'
import { IsShown } from '../screens/isShown'
import { whenNear } from '../whenNear'
import styles from './StoredImage.module.css'

interface Props extends Omit<ImgHTMLAttributes<HTMLImageElement>, 'src' | 'alt' | 'onError'> {
  store: CachedFileStore
  file: string
  /** There is none, or it can't be shown. */
  fail: () => void
}

/**
 * A picture from a store, fetched when it is about to be seen, and anew at a later visit if it has become old. Each file
 * needs a view of its own: give it a `key`.
 */
export function StoredImage({ store, file, fail, className = '', ...rest }: Props) {
  const [address, setAddress] = useState(() => store.ready(file))
  const place = useRef<HTMLImageElement>(null)
  const isShown = useContext(IsShown)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the file's own component, which shows it once
  useEffect(() => {
    if (!place.current || !isShown) return
    const shown = new Subscription()
    // Only what is about to be seen is worth the member's data.
    shown.add(
      whenNear(place.current, () => {
        const addresses = visits().pipe(switchMap(() => store.watchAddress(file)))
        shown.add(addresses.subscribe({ next: setAddress, error: fail }))
      }),
    )
    return () => shown.unsubscribe()
  }, [isShown])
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
