import { formatDistance } from '../../core/format/distance'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { Card } from '../../core/ui/Card'
import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import type { NearbyStation } from './locationsRepository'
import { locationDetails } from './routes'
import styles from './StationCard.module.css'

export const StationCard = ({ station: { locationId, name, address, locationImageId }, distance }: NearbyStation) => (
  <Card
    name="locations_item_tap"
    className={styles.station}
    onClick={() => services.get(NavigationService).showSheet(locationDetails, { locationId, openExpanded: true })}
    {...tapsAbout('Location', locationId)}
  >
    <span className={styles.picture}>
      <RemoteImage file={locationImageId} />
    </span>
    <span className={styles.words}>
      <strong>{name}</strong>
      <span>{[address?.street, address?.house].filter(Boolean).join(' ')}</span>
      <span>{[address?.postalCode, address?.city].filter(Boolean).join(' ')}</span>
      {Number.isFinite(distance) && <b>{formatDistance(distance)}</b>}
    </span>
  </Card>
)
