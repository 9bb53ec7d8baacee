import { type Observable, of, switchMap } from 'rxjs'
import { GeolocatorService } from '../../core/device/geolocator'
import { NavigationService } from '../../core/navigation/navigationService'
import { PartnersRepository } from '../../core/reference/partners'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { Card } from '../../core/ui/Card'
import { SectionHeading } from '../../core/ui/SectionHeading'
import { defineSection } from '../menu/homeSection'
import styles from './homeSection.module.css'
import { LocationsRepository } from './locationsRepository'
import type { NearbyStation } from './nearbyStations'
import { stationFinder } from './routes'
import { StationCard } from './StationCard'

const find = (initialTab: 0 | 1) => services.get(NavigationService).pushNamed(stationFinder, { initialTab })

/** null: nobody knows where the member is. */
type Nearby = readonly NearbyStation[] | null

export const stationsSection = defineSection<Nearby>({
  watch: (_, seen): Observable<Nearby> =>
    services
      .get(GeolocatorService)
      .watchPermitted({ distanceFilter: 100, seen })
      .pipe(switchMap((position) => (position ? services.get(LocationsRepository).watchNearest(position) : of(null)))),
  refresh: () => [
    services.get(PartnersRepository).partners.refresh(),
    services.get(LocationsRepository).refreshNearest(),
  ],
  body({ data: stations }) {
    if (stations && !stations.length) return null
    return (
      <>
        <SectionHeading
          showAll={() => find(1)}
          showAllText="ext.locations.home.see_all"
          name="see_all_locations_button"
        >
          {t('ext.locations.home.title')}
        </SectionHeading>
        {stations ? (
          <div className={styles.list}>
            {stations.map((nearby) => (
              <StationCard key={nearby.station.locationId} {...nearby} row="home" />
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
