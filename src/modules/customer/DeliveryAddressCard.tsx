import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { ChooseCard } from '../../core/ui/ChooseCard'
import type { Field } from '../../core/ui/fields/field'
import { useField } from '../../core/ui/fields/useField'
import { AddressText } from './AddressText'
import type { Address } from './customer'
import { customerAddressChoose } from './routes'

interface Props {
  field: Field<Address | null>
  title: string
  addLabel: string
}

/** Also where a button can't go on without one. */
export async function chooseDeliveryAddress(field: Field<Address | null>) {
  const args = { withNames: true, address: field.value ?? undefined }
  const chosen = await services.get(NavigationService).showSheet(customerAddressChoose, args)
  if (chosen) field.value = chosen
}

export const wholeAddress = {
  includeName: true,
  includePostalCode: true,
  includeCountry: true,
  includeRegion: true,
  includeEmail: true,
  includeMobile: true,
  includeAdditionalInfo: true,
}

/** Where what the member orders is sent. */
export function DeliveryAddressCard({ field, title, addLabel }: Props) {
  useField(field)
  return (
    <ChooseCard
      title={title}
      addLabel={addLabel}
      choose={() => chooseDeliveryAddress(field)}
      changeText="customer.address_picker.change"
      name="delivery_address_button"
    >
      {field.value && <AddressText address={field.value} options={wholeAddress} />}
    </ChooseCard>
  )
}
