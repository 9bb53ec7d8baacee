import { formatAddress } from '../../core/format/address'
import { formatDistance, formatRoundedDistance } from '../../core/format/distance'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Card } from '../../core/ui/Card'
import { Icon } from '../../core/ui/pictures/Icon'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import type { NearbyStation } from './nearbyStations'
import { PartnerSign } from './PartnerSign'
import { locationDetails } from './routes'
import { ServiceIcons } from './ServiceIcons'
import styles from './StationCard.module.css'
import { isOpen } from './stationFacts'

interface Row {
  /** Under this name analytics count its taps. */
  name: string
  view?: string
  /** It says that the way is the bird's, and shows so many of the station's services. */
  services?: number
}

/** The places that list stations. */
const rows = {
  home: { name: 'home_locations_item_tap', view: 'home_locations_item_tap_gesture' },
  list: { name: 'locations_item_tap', view: 'main_menu_locations_item_tap_gesture' },
  search: { name: 'locations_search_item_tap', view: 'locations_search_item_tap_gesture' },
  platformList: { name: 'locations_item_tap', services: 4 },
  platformSearch: { name: 'locations_search_item_tap', services: 0 },
  choose: { name: 'location_choose_item_tap', services: 4 },
  chooseSearch: { name: 'location_choose_search_item_tap', services: 0 },
} as const satisfies Record<string, Row>
export type StationRow = keyof typeof rows

interface Props extends NearbyStation {
  row: StationRow
  /** Whether members can pay here with the app; nothing where they never could. */
  payment?: boolean
  /** What its tap does, where that isn't to show the station. */
  open?: () => void
}

export const showStation = (locationId: number, openExpanded = true) =>
  services.get(NavigationService).showSheet(locationDetails, { locationId, openExpanded })

export function StationCard({ station, distance, row, payment, open }: Props) {
  const { name, view, services: shown }: Row = rows[row]
  const isNear = Number.isFinite(distance)
  return (
    <Card
      name={name}
      data-key={view}
      className={styles.station}
      onClick={open ?? (() => showStation(station.locationId))}
      {...tapsAbout('Location', station.locationId)}
    >
      <span className={styles.picture}>
        <PartnerSign station={station} />
      </span>
      <span className={styles.words}>
        <strong>{station.name}</strong>
        <span>{station.address && formatAddress(station.address)}</span>
        {shown === undefined ? (
          <span className={styles.foot}>
            {!isOpen(station) && <em>{t('ext.locations.list.closed')}</em>}
            {isNear && <b>{formatRoundedDistance(distance)}</b>}
            {isOpen(station) && payment !== undefined && (
              <Icon
                name={payment ? 'ext/location_mobile_payment_available' : 'ext/location_mobile_payment_unavailable'}
              />
            )}
          </span>
        ) : (
          <span className={styles.foot}>
            {isNear && <b>{formatDistance(distance, 'straight_line')}</b>}
            {shown > 0 && <ServiceIcons station={station} most={shown} />}
          </span>
        )}
      </span>
    </Card>
  )
}
