import { combineLatest, map, type Observable, of, switchMap, tap } from 'rxjs'
import { compareNames } from '../../core/database/byName'
import { services } from '../../core/services'
import { wallets } from './describePaymentMethod'
import type { PaymentMerchant } from './paymentMerchant'
import type { PaymentMethod } from './paymentMethod'
import { enabledPaymentTypes, PaymentsRepository } from './paymentsRepository'
import type { PaymentTypeOption } from './routes'
import { ApplePayService } from './wallets/applePayService'
import { GooglePayService } from './wallets/googlePayService'
import { googlePayOf, productOf, WorldlineService } from './worldline/worldlineService'

const repository = () => services.get(PaymentsRepository)
const provider = 'WORLDLINE'
const order = ['MASTERCARD', 'VISA', 'AMERICAN_EXPRESS']
/** The wallets' own words for them. */
const networkOf = (name: string) => (name.toUpperCase() === 'AMEX' ? 'AMERICAN_EXPRESS' : name.toUpperCase())

/** What the provider takes for each merchant: asked for once, however often the lists change. */
function providerProducts() {
  const asked = new Map<string, ReturnType<WorldlineService['products']>>()
  return (merchantId: string) => {
    const known = asked.get(merchantId)
    if (known) return known
    const worldline = services.get(WorldlineService)
    const products = worldline.openSession(merchantId).then((opened) => worldline.products(opened))
    asked.set(merchantId, products)
    products.catch(() => asked.delete(merchantId))
    return products
  }
}
type ProductsOf = ReturnType<typeof providerProducts>

/** What the provider takes for a merchant; null: nothing of this type, or not on this phone. */
async function networksOf(
  merchant: PaymentMerchant,
  type: string,
  productsOf: ProductsOf,
): Promise<readonly string[] | null> {
  if (merchant.type !== provider) return null
  if (type === 'APPLE_PAY') return (await services.get(ApplePayService).isAvailable()) ? order : null
  const products = await productsOf(merchant.merchantId)
  if (type === 'CARD')
    return (merchant.supportedNetwork ?? []).filter((network) => products.some(({ id }) => id === productOf(network)))
  const google = googlePayOf(products)
  if (!google || !(await services.get(GooglePayService).isAvailable(merchant, google.networks))) return null
  return google.networks.map(networkOf).filter((network) => order.includes(network))
}

/** A second card is always welcome, a second Google Pay is not. */
async function optionsOf(
  merchants: readonly PaymentMerchant[],
  methods: readonly PaymentMethod[],
  productsOf: ProductsOf,
) {
  const enabled = await enabledPaymentTypes()
  const wanted = merchants.flatMap((merchant) =>
    (merchant.supportedTypes ?? [])
      .filter((type) => enabled.includes(type) && !(type in wallets && methods.some((method) => method.type === type)))
      .map((type) => ({ merchant, type })),
  )
  const options = await Promise.all(
    wanted.map(async ({ merchant, type }): Promise<PaymentTypeOption | null> => {
      const networks = await networksOf(merchant, type, productsOf)
      return networks && { merchant, type, networks: networks.toSorted((a, b) => placeOf(a) - placeOf(b)) }
    }),
  )
  return options.filter((option) => option !== null)
}
const placeOf = (network: string) => order.indexOf(network)

/** What the member can add here. */
export function watchPaymentTypes(): Observable<readonly PaymentTypeOption[]> {
  const { merchants, merchant } = repository()
  const productsOf = providerProducts()
  const detailed = merchants.watch().pipe(
    map((all) => all.toSorted((a, b) => compareNames(b.name, a.name))),
    // Beside their details.
    tap((all) => {
      for (const { merchantId, type } of all) if (type === provider) productsOf(merchantId).catch(() => undefined)
    }),
    switchMap((all) => (all.length ? combineLatest(all.map(({ merchantId }) => merchant.watch(merchantId))) : of([]))),
    map((all) => all.filter((one) => one !== null)),
  )
  // The newest data win: what was asked for older ones is dropped.
  return combineLatest([detailed, repository().watchMethods()]).pipe(
    switchMap(([merchants, methods]) => optionsOf(merchants, methods, productsOf)),
  )
}
