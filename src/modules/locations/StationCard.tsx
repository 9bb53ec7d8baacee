import { formatAddress } from '../../core/format/address'
import { formatRoundedDistance } from '../../core/format/distance'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Card } from '../../core/ui/Card'
import { Icon } from '../../core/ui/pictures/Icon'
import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import type { NearbyStation } from './locationsRepository'
import { locationDetails } from './routes'
import styles from './StationCard.module.css'
import { isOpen } from './stationFacts'

interface Props extends NearbyStation {
  /** Under this name analytics count its taps. */
  name?: string
  /** Whether members can pay here with the app; nothing where they never could. */
  payment?: boolean
  /** What its tap does, where that isn't to show the station. */
  open?: () => void
}

export const showStation = (locationId: number, openExpanded = true) =>
  services.get(NavigationService).showSheet(locationDetails, { locationId, openExpanded })

export const StationCard = ({ station, distance, name = 'locations_item_tap', payment, open }: Props) => (
  <Card
    name={name}
    data-key={`${name === 'locations_item_tap' ? 'main_menu_' : ''}${name}_gesture`}
    className={styles.station}
    onClick={open ?? (() => showStation(station.locationId))}
    {...tapsAbout('Location', station.locationId)}
  >
    <span className={styles.picture}>
      <RemoteImage file={station.locationImageId} />
    </span>
    <span className={styles.words}>
      <strong>{station.name}</strong>
      <span>{station.address && formatAddress(station.address)}</span>
      <span className={styles.foot}>
        {!isOpen(station) && <em>{t('ext.locations.list.closed')}</em>}
        {Number.isFinite(distance) && <b>{formatRoundedDistance(distance)}</b>}
        {isOpen(station) && payment !== undefined && (
          <Icon name={payment ? 'ext/location_mobile_payment_available' : 'ext/location_mobile_payment_unavailable'} />
        )}
      </span>
    </span>
  </Card>
)
