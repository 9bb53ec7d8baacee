import Panzoom, { type PanzoomObject } from '@panzoom/panzoom'
import { useEffect, useRef, useState } from 'react'
import { useViewKey } from '../viewKey'
import { Picture } from './Picture'
import styles from './ZoomableImage.module.css'

interface Props {
  address: string
  /** What is on it, for those who can't see it. */
  label: string
}

/** More would fill the memory of an old phone. */
const most = { side: 8192, pixels: 24_000_000 }

/** A picture that two fingers enlarge, and one moves. A double tap enlarges it, or shows all of it again. */
export function ZoomableImage({ address, label }: Props) {
  const image = useRef<HTMLImageElement>(null)
  const zoom = useRef<PanzoomObject>(null)
  const [failed, setFailed] = useState(false)
  const key = useViewKey('photo_view')
  useEffect(() => () => zoom.current?.destroy(), [])

  const loaded = () => {
    const { naturalWidth: width, naturalHeight: height, parentElement } = image.current!
    if (Math.max(width, height) > most.side || width * height > most.pixels) return setFailed(true)
    const { clientWidth, clientHeight } = parentElement!
    const fits = [clientWidth / width, clientHeight / height]
    zoom.current?.destroy()
    zoom.current = Panzoom(image.current!, {
      minScale: 0.8,
      // Twice as large as what covers the whole place.
      maxScale: (2 * Math.max(...fits)) / Math.min(...fits),
      panOnlyWhenZoomed: true,
    })
  }
  const toggle = () => {
    const { current } = zoom
    if (!current) return
    if (current.getScale() > 1) current.reset()
    else current.zoom(2, { animate: true })
  }

  if (failed)
    return (
      <div className={styles.place}>
        <Picture name="core/placeholder_large" />
      </div>
    )
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: a finger's way; all of the picture is there without it
    <div className={styles.place} onDoubleClick={toggle}>
      <img
        ref={image}
        data-key={key}
        src={address}
        alt={label}
        draggable={false}
        className={styles.image}
        onLoad={loaded}
        onError={() => setFailed(true)}
      />
    </div>
  )
}
