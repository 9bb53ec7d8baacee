import { firstValueFrom, map } from 'rxjs'
import { AppConfig } from '../../core/configuration'
import { DatabaseService } from '../../core/database/database'
import { evaluate, openStatusQuery } from '../../core/database/query'
import type { Call } from '../../core/network/apiClient'
import { isPlatformSince } from '../../core/network/endpoints'
import { path } from '../../core/network/path'
import { itemResource, listResource, type Source } from '../../core/network/resource'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { fits } from '../../core/ui/lists/searchSource'
import { waitBriefly } from '../../core/waitBriefly'
import { Location } from './location'
import { distanceTo } from './nearbyStations'
import { byReference, type StationReference, type StationSource } from './stationSource'

type Ask = (call: Call) => Promise<unknown>
interface Answer {
  id: number
  favorite?: boolean
}

const platform = { client: 'platform' } as const
export const favourites = { ...platform, path: '/me/favourite-locations', member: true } as const
const isMember = () => services.get(VyrAuthorizationService).isAuthorized

/** Which stations the member has marked. Numbers may come as text. */
const marksOf = async (ask: Ask) => new Set(((await ask(favourites)) as readonly Answer[]).map(({ id }) => Number(id)))

/** Without the marks the stations are there all the same, as they were marked before. */
const marked = (): Partial<Source> =>
  isMember()
    ? {
        beside: [favourites],
        async complete(stations: readonly Answer[], ask) {
          const marks = await waitBriefly(marksOf(ask))
          return marks ? stations.map((station) => ({ ...station, favorite: marks.has(Number(station.id)) })) : stations
        },
      }
    : {}

/** The programme's list, which the phone keeps whole. */
export function heldStations(): StationSource {
  const all = listResource(Location, () => ({
    ...platform,
    path: '/locations',
    query: { includeAttributes: 'true' },
    ...marked(),
    timeToUpdate: services.get(AppConfig).locationsRefreshInterval,
  }))
  /** Where nobody fuels now, nobody has to be led. */
  const open = () => all.watch().pipe(map((held) => evaluate(Location, held, openStatusQuery)))
  const location = itemResource(Location, (id) => {
    const offers: Call = {
      ...platform,
      ...(isMember() ? { path: '/me/my-offers', member: true } : { path: '/offers' }),
      query: { locationIds: String(id) },
    }
    return {
      ...platform,
      path: path`/locations/${id}`,
      beside: [offers, ...(isMember() ? [favourites] : [])],
      async complete(station: Answer, ask: Ask) {
        const known = () => services.get(DatabaseService).getById(Location, id)
        const [there, favorite] = await Promise.all([
          waitBriefly(ask(offers)).then(async (found) => found ?? (await known())?.offers),
          isMember()
            ? waitBriefly(marksOf(ask)).then(async (marks) => (marks ? marks.has(id) : (await known())?.favorite))
            : station.favorite,
        ])
        return { ...station, offers: there, favorite }
      },
    }
  })
  const byCode = listResource(
    Location,
    ({ code }: StationReference) => {
      // Between these two versions the back end takes no codes.
      const takesCodes = isPlatformSince('5.14.0') || !isPlatformSince('5.11.4')
      return {
        ...platform,
        path: '/locations',
        query: { includeAttributes: 'false', ...(takesCodes && { codes: code ?? '' }) },
      }
    },
    byReference,
  )
  return {
    location,
    byCode,
    watchKnown: open,
    refreshKnown: () => all.refresh(),
    watchNearest: open,
    refreshNearest: () => all.refresh(),
    async fetchAround(circle, { phrase = '' }) {
      const held = await firstValueFrom(open())
      const stations = held.filter((one) => distanceTo(one, circle) <= circle.radius && fits(phrase)(one))
      return { stations, isTruncated: false }
    },
  }
}
