import { CardTokenizationConfig } from '../../core/configuration'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import type { TextKey } from '../../core/translations/texts'
import type { PictureName } from '../../core/ui/pictures/Picture'
import type { PaymentKind } from './paymentKind'
import { worldlineCardHostedTokenizationAdd, worldlineCardSdkTokenizationAdd } from './routes'

interface CardNetwork {
  name?: TextKey
  picture: PictureName
  /** The provider's number for it. */
  product: number
}

/** By their codes, in the order in which they show. */
export const cardNetworks: Readonly<Record<string, CardNetwork>> = {
  MASTERCARD: { name: 'payments.methods.type.mastercard', picture: 'payments/mastercard_icon', product: 3 },
  VISA: { name: 'payments.methods.type.visa', picture: 'payments/visa_icon', product: 1 },
  AMERICAN_EXPRESS: { picture: 'payments/amex_icon', product: 2 },
}

export const card: PaymentKind = {
  label: 'payments.merchants.type.card',
  name: 'payments.methods.type.defaults',
  isWallet: false,
  isOffered: async () => true,
  async networksAt(ask) {
    const { merchant, products } = await ask()
    const taken = new Set(products.map(({ id }) => id))
    return (merchant.supportedNetwork ?? []).filter((code) => taken.has(cardNetworks[code]?.product ?? 0))
  },
  add(merchantId) {
    const navigation = services.get(NavigationService)
    return services.get(CardTokenizationConfig).mode === 'sdk'
      ? navigation.showSheet(worldlineCardSdkTokenizationAdd, { merchantId })
      : navigation.pushNamed(worldlineCardHostedTokenizationAdd, { merchantId })
  },
}
