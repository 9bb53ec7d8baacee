import { formatAddress } from '../../core/format/address'
import { Icon } from '../../core/ui/pictures/Icon'
import type { Location } from '../locations/location'
import styles from './StationPlace.module.css'

interface Props {
  station: Pick<Location, 'name' | 'address'> | null
  /** With its name too. */
  named?: boolean
  /** Says what it is. */
  label?: string
}

/** The station at which the member pays: another one may lie across the road. */
export function StationPlace({ station, named = false, label }: Props) {
  const name = named && station?.name
  const address = station?.address && formatAddress(station.address, { includePostalCode: true, separator: ', ' })
  if (!name && !address) return null
  return (
    <p className={styles.place}>
      <Icon name="refueling/location_pin" size={20} />
      <span>
        {label && <small>{label}</small>}
        {name && <strong>{name}</strong>}
        {address}
      </span>
    </p>
  )
}
