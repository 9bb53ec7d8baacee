import { path } from '../../core/network/path'
import { itemResource } from '../../core/network/resource'
import { Location } from './location'

export class LocationsRepository {
  /** One station with all that is known of it. */
  readonly location = itemResource(Location, (id) => ({ client: 'platform', path: path`/locations/${id}` }))
}
