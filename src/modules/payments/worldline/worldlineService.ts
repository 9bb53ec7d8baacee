import type { PaymentContextWithAmount, Session } from 'onlinepayments-sdk-client-js'
import { firstValueFrom } from 'rxjs'
import { AnalyticsService } from '../../../core/analytics'
import { isSafePage } from '../../../core/device/links'
import { logger } from '../../../core/device/logger'
import { NoDataError, ToldException } from '../../../core/errors'
import { CountriesRepository } from '../../../core/reference/countries'
import { alpha2Of } from '../../../core/reference/countryCode'
import { CurrenciesRepository } from '../../../core/reference/currencies'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import type { Offer, Products } from '../paymentKind'
import { paymentKinds } from '../paymentKinds'
import type { PaymentMerchant } from '../paymentMerchant'
import { PaymentsRepository } from '../paymentsRepository'

/** The provider of the cards can't be reached, or doesn't do what it should. */
export class WorldlineServiceError extends ToldException {
  constructor(cause: unknown) {
    super(t('worldline.errors.general_error'), { cause, reportable: true })
  }
}

/** What the provider can do for one merchant, in the programme's currency and country. */
export interface ProviderSession {
  merchant: PaymentMerchant
  session: Session
  context: PaymentContextWithAmount
}

const log = logger('WorldlineService')

/** The provider of the cards, whom the app asks itself: what is typed into a card form goes nowhere else. */
export class WorldlineService {
  static readonly standard = () => new WorldlineService()

  readonly #known = new Map<string, Offer>()

  /** What he takes for a merchant, asked anew. */
  async offerOf(merchantId: string): Promise<Offer> {
    const opened = await this.openSession(merchantId)
    const offer = {
      merchant: opened.merchant,
      countryCode: opened.context.countryCode,
      products: await this.products(opened),
    }
    this.#known.set(merchantId, offer)
    return offer
  }

  /** The same as it was found last, such as by the check of the page that pays: the member's wallet can't wait. */
  async knownOffer(merchantId: string) {
    return this.#known.get(merchantId) ?? this.offerOf(merchantId)
  }

  async openSession(merchantId: string): Promise<ProviderSession> {
    const payments = services.get(PaymentsRepository)
    // Beside the merchant's details, as each answer takes a while to come.
    const others = Promise.all([
      import('onlinepayments-sdk-client-js'),
      payments.createMerchantSession(merchantId),
      firstValueFrom(services.get(CurrenciesRepository).watchDefaultCurrency()),
      firstValueFrom(services.get(CountriesRepository).watchDefaultCountry()),
    ])
    others.catch(() => undefined)
    const merchant = await firstValueFrom(payments.merchant.watch(merchantId))
    if (!merchant) throw new NoDataError('No such merchant')
    if (merchant.type !== 'WORLDLINE') throw new ToldException(t('payments.errors.unsupported_merchant'))
    const [{ Session }, opened, currency, country] = await others
    if (!currency?.code || !country) throw new NoDataError('No currency or country to pay in')
    const { assetUrl, clientApiUrl, clientSessionId, customerId } = opened
    // From there comes the key that closes the card to everybody else.
    if (!isSafePage(clientApiUrl)) throw new WorldlineServiceError(new Error('The provider has no safe address'))
    // The provider's code insists on a place for its pictures; the app shows none of them.
    const details = { assetUrl: assetUrl || clientApiUrl, clientApiUrl, clientSessionId, customerId }
    const complete = Object.fromEntries(Object.entries(details).map(([key, value]) => [key, value ?? '']))
    const countryCode = alpha2Of(country.code) ?? country.code
    const context = { amountOfMoney: { amount: 0, currencyCode: currency.code }, countryCode }
    return { merchant, session: new Session(complete as Record<keyof typeof details, string>), context }
  }

  async products({ session, context }: ProviderSession): Promise<Products> {
    try {
      const { basicPaymentProducts } = await session.getBasicPaymentProducts(context)
      report(basicPaymentProducts, context)
      return basicPaymentProducts
    } catch (error) {
      log.severe('Worldline check card', error)
      throw new WorldlineServiceError(error)
    }
  }
}

function report(products: Products, context: PaymentContextWithAmount) {
  const all = [...new Set(products.map(({ id }) => id))].join(',')
  const analytics = services.find(AnalyticsService)
  analytics?.logEvent('worldline_products', {
    countryCode: context.countryCode,
    currencyCode: context.amountOfMoney.currencyCode,
    products: all,
  })
  log.info(`Worldline available products: ${all}`)
  for (const [type, { setUp }] of Object.entries(paymentKinds)) {
    const networks = setUp?.(products)?.networks
    if (networks) analytics?.logEvent(`worldline_${type.toLowerCase()}_networks`, { networks: networks.join(',') })
  }
}
