import { type ImgHTMLAttributes, useEffect, useRef, useState } from 'react'
import { Subscription } from 'rxjs'
import { VyrImagesService } from '../files/stores'
import { services } from '../services'
import { Picture } from './Picture'
import styles from './RemoteImage.module.css'
import { whenNear } from './whenNear'

interface Props extends Omit<ImgHTMLAttributes<HTMLImageElement>, 'src' | 'alt' | 'onError'> {
  /** The file's path at the platform. */
  file: string | null
}

/** A picture from the platform; the brand's ring stands in where there is none. */
export function RemoteImage({ file, ...rest }: Props) {
  const [failed, setFailed] = useState<string>()
  if (!file || failed === file) return <Picture name="core/placeholder_small" size={163} />
  return <Loaded key={file} file={file} fail={() => setFailed(file)} {...rest} />
}

function Loaded({ file, fail, className = '', ...rest }: Props & { file: string; fail: () => void }) {
  const images = services.get(VyrImagesService)
  const [address, setAddress] = useState(() => images.ready(file))
  const place = useRef<HTMLImageElement>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the file's own component, which shows it once
  useEffect(() => {
    if (!place.current) return
    // Only what is about to be seen is worth the member's data.
    const shown = new Subscription()
    shown.add(
      whenNear(place.current, () => {
        shown.add(images.watchAddress(file).subscribe({ next: setAddress, error: fail }))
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
        images.refuse(file)
        fail()
      }}
      {...rest}
    />
  )
}
