import { type ImgHTMLAttributes, type ReactNode, useContext, useEffect, useLayoutEffect, useState } from 'react'
import { filter, merge, NEVER, skip } from 'rxjs'
import { NetworkConnectivityService } from '../../device/connectivity'
import { visits } from '../../device/lifecycle'
import type { CachedFileStore } from '../../files/cachedFileStore'
import { VyrImagesService } from '../../files/stores'
import { services } from '../../services'
import { IsShown } from '../screens/isShown'
import { Picture } from './Picture'
import { StoredImage } from './StoredImage'

interface Props extends Omit<ImgHTMLAttributes<HTMLImageElement>, 'src' | 'alt' | 'onError'> {
  /** The file's path at the platform, or its key in another store. */
  file: string | null
  store?: CachedFileStore
  /** Stands in its place when there is none or it can't be shown. */
  placeholder?: ReactNode
}

/**
 * A picture from a back end; the brand's ring stands in where there is none. One that didn't come is asked for again when
 * the phone is online again, or the member comes back: home stays open for days.
 */
export function RemoteImage({
  file,
  store,
  placeholder = <Picture name="core/placeholder_small" size={163} />,
  ...rest
}: Props) {
  const [failed, setFailed] = useState<string>()
  // Before the placeholder shows: the connection can be back right then.
  useLayoutEffect(() => {
    if (!failed) return
    const online = services
      .find(NetworkConnectivityService)
      ?.watchConnectivity()
      .pipe(
        skip(1),
        filter((connected) => connected),
      )
    const retrying = merge(online ?? NEVER, visits().pipe(skip(1))).subscribe({
      next: () => setFailed(undefined),
      error: () => undefined,
    })
    return () => retrying.unsubscribe()
  }, [failed])
  const isShown = useContext(IsShown)
  useEffect(() => {
    if (isShown) setFailed(undefined)
  }, [isShown])
  if (!file || failed === file) return placeholder
  return (
    <StoredImage
      key={file}
      store={store ?? services.get(VyrImagesService)}
      file={file}
      fail={() => setFailed(file)}
      {...rest}
    />
  )
}
