import { firstValueFrom, switchMap } from 'rxjs'
import { change } from '../../core/changes/change'
import { NothingSpentException, readAfterSpending, spend } from '../../core/changes/spend'
import { DatabaseService } from '../../core/database/database'
import { optional, text } from '../../core/database/fields'
import { defineModel, stringHash } from '../../core/database/model'
import { activeCodeQuery, evaluate } from '../../core/database/query'
import { BadResponseException } from '../../core/errors'
import { ApiClient, type ApiResponse, type Client, readItem, readList } from '../../core/network/apiClient'
import { MembersBackEnd } from '../../core/network/endpoints'
import { path } from '../../core/network/path'
import { itemResource, listResource } from '../../core/network/resource'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Transaction } from '../transactions/transaction'
import type { PaymentDeviceInfo } from './deviceInfo'
import { awaitsBank, Payment } from './payment'
import { enabledPaymentTypes, paymentKind } from './paymentKinds'
import { PaymentMerchant } from './paymentMerchant'
import { PaymentMethod } from './paymentMethod'

/** What a purchase is paid with. `amount` is in the currency's smallest unit. */
export interface PaymentChargeRequest {
  transactionId: string
  transactionName: string
  paymentMethodId: string
  merchantId: string
  amount: number
  currency: string
  /** What a wallet has given for this payment. */
  digitalPaymentToken?: string
}

export interface PaymentMethodAddRequest {
  type: string
  merchantId: string
  /** A card as only the provider can read it. */
  providerMethodId?: string
  paymentMethodAddType?: 'SDK' | 'HOSTED'
  currency?: string
  setAsDefault?: boolean
  deviceInfo?: PaymentDeviceInfo
  billingAddress?: { city: string; countryCode?: string; houseNumber: string; street: string; zip: string }
}

export interface PaymentMethodAddResult {
  id: string
  /** What the member has to do first: see `openNextAction`. */
  nextActionType: string | null
  nextActionUrl: string | null
}

/** With it the app talks to the provider of the cards itself. */
export class PaymentMerchantSession extends defineModel('PaymentMerchantSession', () => ({
  assetUrl: optional(text()),
  clientApiUrl: optional(text()),
  clientSessionId: optional(text()),
  customerId: optional(text()),
})) {}

/** A form for one card on the provider's own page. */
export class HostedTokenizationPage extends defineModel('HostedTokenizationPage', () => ({
  hostUrl: optional(text()),
  hostedTokenizationUrl: optional(text()),
  hostedTokenizationId: optional(text()),
})) {}

/** The gateway has some of the calls among its own. */
const places = {
  platform: { merchants: '/payment-service/merchants', own: '/me/payment-service' },
  gateway: { merchants: '/appToMppa/me/payment-service/merchants', own: '/appToMppa/me/payment-service' },
}

export class PaymentsRepository {
  static readonly standard = () => new PaymentsRepository(services.get(MembersBackEnd).client)

  readonly #client: Client
  readonly #places
  readonly merchants
  readonly merchant
  readonly #methods
  readonly method
  readonly payment

  constructor(client: 'platform' | 'gateway' = 'platform') {
    this.#client = client
    this.#places = places[client]
    const { merchants, own } = this.#places
    const ofMember = { client, member: true } as const
    this.merchants = listResource(PaymentMerchant, () => ({ ...ofMember, path: merchants }))
    this.merchant = itemResource(
      PaymentMerchant,
      (id: string) => ({ ...ofMember, path: merchants + path`/${id}` }),
      ({ detailsLoaded }) => detailsLoaded,
    )
    this.#methods = listResource(PaymentMethod, () => ({ ...ofMember, path: '/me/payment-service/payment-methods' }))
    this.method = itemResource(PaymentMethod, (id: string) => ({
      ...ofMember,
      path: own + path`/payment-methods/${id}`,
    }))
    this.payment = itemResource(Payment, (id: string) => ({
      ...ofMember,
      path: path`/me/payment-service/payments/${id}`,
    }))
  }

  /** Those that the member can pay with on this phone. */
  watchMethods() {
    return this.#methods.watch().pipe(
      switchMap(async (all) => {
        const types = await enabledPaymentTypes()
        return evaluate(PaymentMethod, all, activeCodeQuery).filter(({ type }) =>
          types.includes(type?.toUpperCase() ?? ''),
        )
      }),
    )
  }

  refreshMethods() {
    return this.#methods.refresh()
  }

  /** Adds a card or a wallet. It may still have to be checked: see `endAdd`. */
  async addPaymentMethod(request: PaymentMethodAddRequest): Promise<PaymentMethodAddResult> {
    const isWallet = !!paymentKind(request.type)?.isWallet
    const all = async () => {
      await this.#methods.refresh()
      return firstValueFrom(services.get(DatabaseService).watchQuery(PaymentMethod))
    }
    const findNew = async (known: readonly string[]) =>
      (await all()).find(({ methodId, type }) => type === request.type && !known.includes(methodId))
    const added = await spend<PaymentMethodAddResult, readonly string[]>({
      name: `new payment method ${request.type}`,
      // A card may be the second one of its kind; a wallet that is there is the one to add.
      before: async () => (isWallet ? [] : (await all()).map(({ methodId }) => methodId)),
      looksFirst: isWallet,
      send: async (known) => {
        const response = await this.#send('POST', `${this.#places.own}/payment-methods`, {
          setAsDefault: false,
          ...request,
        })
        const answer = response.data as { id?: string; nextAction?: { type?: string; url?: string } | null } | undefined
        const { type = null, url = null } = answer?.nextAction ?? {}
        const id = answer?.id ?? idOf(response) ?? (known && (await findNew(known))?.methodId)
        if (!id) throw new BadResponseException('Nobody says which method was added')
        return { id, nextActionType: type, nextActionUrl: url }
      },
      look: async (known) => {
        const found = await findNew(known)
        if (!found) return null
        if (found.status === 'ACTIVE') return { id: found.methodId, nextActionType: null, nextActionUrl: null }
        // Where its bank asks about it, only the lost answer said: it is added anew.
        await this.deletePaymentMethod(found.methodId)
        throw new NothingSpentException()
      },
      changes: [PaymentMethod],
      reread: () => undefined,
      unclear: t('payments.methods.add.unclear'),
    })
    await this.#methods.reread()
    return added
  }

  async setDefaultPaymentMethod(id: string, isDefault: boolean) {
    await change({
      model: PaymentMethod,
      resource: this.method,
      key: id,
      send: () => this.#send('PATCH', this.#places.own + path`/payment-methods/${id}`, { isDefault }),
      known: { isDefault },
      isDone: (method) => method.isDefault === isDefault,
    })
    await this.#methods.reread()
  }

  async deletePaymentMethod(id: string) {
    try {
      await this.#send('DELETE', this.#places.own + path`/payment-methods/${id}`)
    } catch (error) {
      // It may be gone all the same: with only the answer lost, or removed elsewhere.
      if (await this.currentMethod(id).catch(() => true)) throw error
    }
    await this.#methods.reread()
  }

  async createMerchantSession(merchantId: string) {
    const { data } = await this.#send('POST', this.#places.own + path`/merchants/${merchantId}/sessions`)
    return readItem(PaymentMerchantSession, data)
  }

  async createHostedTokenizationPage(merchantId: string) {
    const { data } = await this.#send('POST', '/me/payment-service/hosted-tokenization-pages', { merchantId })
    return readItem(HostedTokenizationPage, data)
  }

  /**
   * Pays for a purchase, and answers the payment's id: what becomes of it is still open. One purchase has one payment,
   * which is charged anew only after it was declined: with another method, or `again` with the same one.
   */
  createAndChargePayment(
    { transactionId, transactionName, ...charge }: PaymentChargeRequest,
    again?: boolean,
  ): Promise<string> {
    let known: Payment | null = null
    return spend({
      name: chargeOf(transactionId),
      look: async () => {
        known = await this.#paymentOf(transactionId)
        return known && !mayCharge(known, charge.paymentMethodId, again) ? known.paymentId : null
      },
      looksFirst: true,
      looksMeanwhile: true,
      leadsBack: true,
      send: async () => {
        const payments = '/me/payment-service/payments'
        // Another phone may have opened one at the same moment: both charge the same.
        const made = async () => {
          const own = idOf(await this.#send('POST', payments, { transactionId, transactionName }))
          known = await this.#paymentOf(transactionId)
          return known?.paymentId ?? own
        }
        const nothingSpent = (cause: unknown) => Promise.reject(new NothingSpentException(cause))
        const id = known?.paymentId ?? (await made().catch(nothingSpent))
        if (!id) throw new NothingSpentException(new BadResponseException('Nobody says which payment was made'))
        if (known && !mayCharge(known, charge.paymentMethodId, again)) return id
        await this.#send('POST', payments + path`/${id}/charge`, charge)
        return id
      },
      changes: [Payment, Transaction],
      reread: () => undefined,
      unclear: t('payments.errors.unclear'),
    })
  }

  /** How a payment stands now, not as it was stored. */
  async currentPayment(id: string) {
    await this.payment.refresh(id)
    return services.get(DatabaseService).getById(Payment, stringHash(id))
  }

  /** The same of a card or a wallet. */
  async currentMethod(id: string) {
    await this.method.refresh(id)
    return services.get(DatabaseService).getById(PaymentMethod, stringHash(id))
  }

  /** The payment of a purchase that this method can't pay any more, as it is paid or being paid. */
  async begunPaymentOf(transactionId: string, paymentMethodId: string, again?: boolean) {
    const known = await this.settledPaymentOf(transactionId, paymentMethodId, again)
    return known && !mayCharge(known, paymentMethodId, again) ? known.paymentId : undefined
  }

  /** How a purchase stands, once no charge of it is under way. The last one was with this method. */
  settledPaymentOf(transactionId: string, paymentMethodId?: string, again?: boolean) {
    return readAfterSpending({
      name: chargeOf(transactionId),
      read: () => this.#paymentOf(transactionId),
      isDone: (payment) => !!payment && !mayCharge(payment, paymentMethodId, again),
      unclear: t('payments.errors.unclear'),
    })
  }

  /** Never from what is stored: a payment whose answer was lost would be made a second time. */
  async #paymentOf(transactionId: string) {
    const { data } = await this.#send('GET', '/me/payment-service/payments', undefined, { transactionId })
    const all = readList(Payment, data)
    // Two phones may each have made one: what one has paid, or is paying, the other doesn't pay again.
    const begun = all.findLast((payment) => !mayCharge(payment, undefined))
    return begun ?? all.findLast(({ paymentMethodId }) => paymentMethodId) ?? all[0] ?? null
  }

  #send(method: 'GET' | 'POST' | 'PATCH' | 'DELETE', path: string, body?: object, query?: Record<string, string>) {
    return services.get(ApiClient).request({ client: this.#client, member: true, method, path, body, query })
  }
}

/** The last part of the address at which the new thing lies. Not every back end names it, and a browser may hide it. */
function idOf(response: ApiResponse) {
  const id = /([^/?#]+)\/?(?:$|[?#])/.exec(response.header('location') ?? '')?.[1]
  return id && decodeURIComponent(id)
}

/** The name under which a purchase is charged: one at a time. */
const chargeOf = (transactionId: string) => `payment of ${transactionId}`

function mayCharge(payment: Payment, newMethodId: string | undefined, again = false) {
  const { paymentMethodId, status } = payment
  if (!paymentMethodId) return true
  if (status !== 'DECLINED' && status !== 'NOT_AUTHORIZED') return false
  return paymentMethodId !== newMethodId || (again && !awaitsBank(payment))
}
