import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import { useWatched } from '../../core/ui/useWatched'
import { attributePictures } from './attributePictures'
import type { Location } from './location'
import styles from './ServiceIcons.module.css'
import { offers } from './stationFacts'

/** The first of the services that have a picture. */
export function ServiceIcons({ station, most }: { station: Location; most: number }) {
  const pictures = useWatched(attributePictures)
  const shown = [...(pictures ?? [])]
    .filter(([code]) => code.startsWith('SERVICE') && offers(station, code))
    .sort()
    .slice(0, most)
  return (
    <span className={styles.services} aria-hidden="true">
      {shown.map(([code, picture]) => (
        <RemoteImage key={code} file={picture} placeholder={null} />
      ))}
    </span>
  )
}
