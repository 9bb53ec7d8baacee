/// <reference types="googlepay" />
import { GooglePayConfig } from '../../../core/configuration'
import { logger } from '../../../core/device/logger'
import { AppException } from '../../../core/errors'
import { alpha2Of } from '../../../core/reference/countryCode'
import { services } from '../../../core/services'
import { locale, t } from '../../../core/translations/texts'
import { type Sum, WalletException } from '../paymentKind'
import type { PaymentMerchant } from '../paymentMerchant'

export class GooglePayException extends WalletException {}

export interface GooglePayRequest extends Sum {
  merchant: PaymentMerchant
  /** What the provider of the cards has set up for Google Pay. */
  gateway: string
  networks: readonly string[]
  country: string
}

const log = logger('GooglePayService')

/** Google's own sheet, by Google's own script: it comes when it is first asked for. */
export class GooglePayService {
  static readonly standard = () => new GooglePayService()

  #script: Promise<void> | undefined

  /** Whether the phone, its browser and the member's account are ready for it. */
  async isAvailable({ environment }: PaymentMerchant, networks: readonly string[]) {
    try {
      const client = await this.#client(environment)
      const { result } = await client.isReadyToPay({ ...version, allowedPaymentMethods: [card(networks)] })
      return result
    } catch (error) {
      log.info(`No Google Pay here: ${error}`)
      return false
    }
  }

  /** A token that pays once; null when the member thinks better of it. */
  async pay({ merchant, gateway, networks, country, ...sum }: GooglePayRequest): Promise<string | null> {
    const tokenizationSpecification = {
      type: 'PAYMENT_GATEWAY',
      parameters: { gateway, gatewayMerchantId: '' },
    } as const
    try {
      const countryCode = alpha2Of(country)
      if (!countryCode) throw new AppException(`ISO 3166-1 Alpha2 country code for ${country} not found`)
      const client = await this.#client(merchant.environment)
      const { paymentMethodData } = await client.loadPaymentData({
        ...version,
        merchantInfo: {
          merchantId: services.get(GooglePayConfig).merchantId,
          merchantName: sum.label ?? t('google.pay_merchant'),
        },
        allowedPaymentMethods: [{ ...card(networks), tokenizationSpecification }],
        transactionInfo: {
          countryCode,
          currencyCode: sum.currency,
          totalPriceStatus: 'FINAL',
          totalPrice: (sum.amount / 100).toFixed(2),
        },
      })
      return paymentMethodData.tokenizationData.token
    } catch (error) {
      if ((error as google.payments.api.PaymentsError).statusCode === 'CANCELED') return null
      log.severe('Payment with Google Pay error', error)
      throw new GooglePayException(t('google.errors.pay_failed'), { cause: error, reportable: true })
    }
  }

  async createButton(onClick: () => void) {
    const client = await this.#client(null)
    const isDark = matchMedia('(prefers-color-scheme: dark)').matches
    return client.createButton({
      onClick,
      buttonType: 'buy',
      buttonColor: isDark ? 'white' : 'black',
      buttonRadius: 8,
      buttonSizeMode: 'fill',
      buttonLocale: locale(),
    })
  }

  async #client(environment: string | null) {
    this.#script ??= load(services.get(GooglePayConfig).script).catch((error) => {
      // The next one tries again.
      this.#script = undefined
      throw error
    })
    await this.#script
    return new google.payments.api.PaymentsClient({ environment: environment === 'PRODUCTION' ? 'PRODUCTION' : 'TEST' })
  }
}

const version = { apiVersion: 2, apiVersionMinor: 0 }
const card = (networks: readonly string[]) => ({
  type: 'CARD' as const,
  parameters: {
    allowedCardNetworks: networks as google.payments.api.CardNetwork[],
    allowedAuthMethods: ['PAN_ONLY', 'CRYPTOGRAM_3DS'] as google.payments.api.CardAuthMethod[],
    billingAddressRequired: false,
  },
})

const load = (address: string) =>
  new Promise<void>((resolve, reject) => {
    if (!address) throw new AppException('Google Pay is switched off')
    const script = document.createElement('script')
    script.src = address
    script.onload = () => resolve()
    script.onerror = () => {
      script.remove()
      reject(new AppException('Google Pay could not be fetched'))
    }
    document.head.append(script)
  })
