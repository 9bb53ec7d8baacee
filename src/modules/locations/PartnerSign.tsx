import { catchError, map, of } from 'rxjs'
import { PartnersRepository } from '../../core/reference/partners'
import { services } from '../../core/services'
import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import { useWatched } from '../../core/ui/useWatched'
import type { Location } from './location'

/** Of whoever runs the station; the station's own picture where there is none. */
export function PartnerSign({ station }: { station: Location }) {
  const sign = useWatched(() =>
    services
      .get(PartnersRepository)
      .watchActive()
      .pipe(
        map((all) => all.find(({ code }) => code === station.partnerCode)?.logoSflId ?? null),
        catchError(() => of(null)),
      ),
  )
  if (sign === undefined) return null
  return <RemoteImage file={sign} placeholder={<RemoteImage file={station.locationImageId} />} />
}
