import { type AddressFormatOptions, formatAddress } from '../../core/format/address'
import { CountriesRepository } from '../../core/reference/countries'
import { services } from '../../core/services'
import { useWatched } from '../../core/ui/useWatched'
import type { Address } from './customer'

interface Props {
  address: Address
  options: AddressFormatOptions
}

const Lines = ({ address, options }: Props) => <p>{formatAddress(address, options)}</p>

/** The member's record tells his region by its code alone: its name comes beside. */
function NamedLines({ address, options }: Props) {
  const regions = useWatched(() => services.get(CountriesRepository).regions.watch())
  const regionName = regions?.find(({ code }) => code === address.region)?.name ?? null
  return <Lines address={{ ...address, regionName }} options={options} />
}

/** As on an envelope. */
export const AddressText = (props: Props) =>
  props.address.region && !props.address.regionName ? <NamedLines {...props} /> : <Lines {...props} />
