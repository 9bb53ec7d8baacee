import { combineLatest, map, type Observable, of, switchMap, tap } from 'rxjs'
import { compareNames } from '../../core/database/byName'
import { services } from '../../core/services'
import { cardNetworks } from './card'
import type { Offer } from './paymentKind'
import { enabledPaymentTypes, paymentKind } from './paymentKinds'
import type { PaymentMerchant } from './paymentMerchant'
import type { PaymentMethod } from './paymentMethod'
import { PaymentsRepository } from './paymentsRepository'
import type { PaymentTypeOption } from './routes'
import { WorldlineService } from './worldline/worldlineService'

const repository = () => services.get(PaymentsRepository)
const provider = 'WORLDLINE'
const order = Object.keys(cardNetworks)

/** What the provider takes for each merchant: asked for once, however often the lists change. */
function askOnce() {
  const asked = new Map<string, Promise<Offer>>()
  return (merchantId: string) => {
    const offer = asked.get(merchantId) ?? services.get(WorldlineService).offerOf(merchantId)
    asked.set(merchantId, offer)
    offer.catch(() => asked.delete(merchantId))
    return offer
  }
}

/** A second card is always welcome, a second Google Pay is not. */
async function optionsOf(
  merchants: readonly PaymentMerchant[],
  methods: readonly PaymentMethod[],
  offerOf: (merchantId: string) => Promise<Offer>,
) {
  const enabled = await enabledPaymentTypes()
  const wanted = merchants.flatMap((merchant) =>
    (merchant.supportedTypes ?? [])
      .filter(
        (type) =>
          enabled.includes(type) && !(paymentKind(type)?.isWallet && methods.some((method) => method.type === type)),
      )
      .map((type) => ({ merchant, type })),
  )
  const options = await Promise.all(
    wanted.map(async ({ merchant, type }): Promise<PaymentTypeOption | null> => {
      const ask = async () => ({ ...(await offerOf(merchant.merchantId)), merchant })
      const networks = merchant.type === provider ? await paymentKind(type)!.networksAt(ask) : null
      return networks && { merchant, type, networks: networks.toSorted((a, b) => placeOf(a) - placeOf(b)) }
    }),
  )
  return options.filter((option) => option !== null)
}
const placeOf = (network: string) => order.indexOf(network)

/** What the member can add here. */
export function watchPaymentTypes(): Observable<readonly PaymentTypeOption[]> {
  const { merchants, merchant } = repository()
  const offerOf = askOnce()
  const detailed = merchants.watch().pipe(
    map((all) => all.toSorted((a, b) => compareNames(b.name, a.name))),
    // Beside their details.
    tap((all) => {
      for (const { merchantId, type } of all) if (type === provider) offerOf(merchantId).catch(() => undefined)
    }),
    switchMap((all) => (all.length ? combineLatest(all.map(({ merchantId }) => merchant.watch(merchantId))) : of([]))),
    map((all) => all.filter((one) => one !== null)),
  )
  // The newest data win: what was asked for older ones is dropped.
  return combineLatest([detailed, repository().watchMethods()]).pipe(
    switchMap(([merchants, methods]) => optionsOf(merchants, methods, offerOf)),
  )
}
