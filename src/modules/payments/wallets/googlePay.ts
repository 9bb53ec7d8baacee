import { DeviceInfoService } from '../../../core/device/deviceInfo'
import { NoDataError } from '../../../core/errors'
import { services } from '../../../core/services'
import { cardNetworks } from '../card'
import type { PaymentKind, Products } from '../paymentKind'
import { addWallet } from './addWallet'
import { GooglePayButton } from './GooglePayButton'
import { GooglePayService } from './googlePayService'

const service = () => services.get(GooglePayService)
const setUp = (products: Products) => products.find(({ id }) => id === 320)?.paymentProduct320SpecificData
/** Google's own words for them. */
const networkOf = (name: string) => (name.toUpperCase() === 'AMEX' ? 'AMERICAN_EXPRESS' : name.toUpperCase())

export const googlePay: PaymentKind = {
  label: 'payments.merchants.type.google_pay',
  name: 'payments.methods.type.google_pay',
  picture: 'google/pay_icon',
  isWallet: true,
  isOffered: async () => !(await services.get(DeviceInfoService).hasHuaweiServices()),
  setUp,
  async networksAt(ask) {
    const { merchant, products } = await ask()
    const { networks } = setUp(products) ?? {}
    if (!networks || !(await service().isAvailable(merchant, networks))) return null
    return networks.map(networkOf).filter((code) => code in cardNetworks)
  },
  add: addWallet('GOOGLE_PAY'),
  async confirm({ merchant, countryCode, products }, sum) {
    const found = setUp(products)
    if (!found) throw new NoDataError('GooglePay not found in Worldline payment products!')
    const { gateway, networks } = found
    return service().pay({ merchant, gateway, networks, country: countryCode, ...sum })
  },
  Button: GooglePayButton,
}
