import { from, type Observable, of, switchMap } from 'rxjs'
import { GeolocatorService } from '../../core/device/geolocator'
import { formatDistance } from '../../core/format/distance'
import { NavigationService } from '../../core/navigation/navigationService'
import { PartnersRepository } from '../../core/reference/partners'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { Card } from '../../core/ui/Card'
import { RemoteImage } from '../../core/ui/RemoteImage'
import { SectionHeading } from '../../core/ui/SectionHeading'
import { tapsAbout } from '../../core/ui/tapsAbout'
import { defineSection } from '../home/homeSection'
import styles from './homeSection.module.css'
import { LocationsRepository, type NearbyStation } from './locationsRepository'
import { locationDetails, stationFinder } from './routes'

const find = (initialTab: 0 | 1) => services.get(NavigationService).pushNamed(stationFinder, { initialTab })

const StationCard = ({ station: { locationId, name, address, locationImageId }, distance }: NearbyStation) => (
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

/** null: nobody knows where the member is. */
type Nearby = readonly NearbyStation[] | null

export const stationsSection = defineSection<Nearby>({
  watch(): Observable<Nearby> {
    const geolocator = services.get(GeolocatorService)
    return from(geolocator.checkPermission()).pipe(
      switchMap((permission) =>
        permission === 'granted' ? geolocator.watchPosition({ distanceFilter: 100 }) : of(null),
      ),
      switchMap((position) => (position ? services.get(LocationsRepository).watchNearest(position) : of(null))),
    )
  },
  refresh: () => [services.get(PartnersRepository).partners.refresh()],
  body({ data: stations }) {
    if (stations && !stations.length) return null
    return (
      <>
        <SectionHeading showAll={() => find(1)} name="see_all_locations_button">
          {t('ext.locations.home.title')}
        </SectionHeading>
        {stations ? (
          <div className={styles.list}>
            {stations.map((nearby) => (
              <StationCard key={nearby.station.locationId} {...nearby} />
            ))}
          </div>
        ) : (
          <Card className={styles.ways}>
            <Button name="find_station_near_me_button" onClick={() => find(0)}>
              {t('ext.locations.home.find_station_near_me')}
            </Button>
            <Button look="outlined" name="view_all_stations_button" onClick={() => find(1)}>
              {t('ext.locations.home.view_all_stations')}
            </Button>
          </Card>
        )}
      </>
    )
  },
})
