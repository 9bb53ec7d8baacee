import {
  catchError,
  distinctUntilChanged,
  EMPTY,
  ignoreElements,
  map,
  merge,
  type Observable,
  of,
  switchMap,
  throwError,
} from 'rxjs'
import { DatabaseService } from '../../core/database/database'
import { isRefusal } from '../../core/errors'
import { follow } from '../../core/follow'
import { ApiClient, type Client } from '../../core/network/apiClient'
import { MembersBackEnd } from '../../core/network/endpoints'
import { path } from '../../core/network/path'
import { type Ask, type ItemResource, itemResource, know, listResource } from '../../core/network/resource'
import { ProductsRepository } from '../../core/reference/products'
import { services } from '../../core/services'
import { waitBriefly } from '../../core/waitBriefly'
import type { PaymentDeviceInfo } from '../payments/deviceInfo'
import { isRunning, PendingRefueling } from './pendingRefueling'
import { Refueling } from './refueling'
import { RefuelingSettings } from './refuelingSettings'
import { RefuelingTransaction } from './refuelingTransaction'

const ended = new Set<string | null>(['ABORTED', 'FAILED', 'FINISHED', 'CANCELLED'])

interface Listed {
  type?: string
  mobileTransactionStatus?: string
}

export interface Pump {
  locationCode: string
  pumpNumber: number
}

/** What releases a pump. */
export interface PumpTransactionRequest extends Pump {
  partnerCode?: string
  currency?: string
  /** In cents. */
  amount: number
  /** The number on the member's card. */
  identifier?: string
  paymentMethodId: string
  /** What a wallet has given for this payment. */
  digitalPaymentToken?: string
  programId?: number
  deviceInfo?: PaymentDeviceInfo
  coupons?: readonly { code: string; quantity: number }[]
  /** The points that were reserved for it. */
  rewardInquiryId?: number
  /** The member gets the receipt by mail too. */
  sendReceipt?: boolean
}

export interface IndoorPayment {
  paymentMethodId: string
  digitalPaymentToken?: string
}

export class RefuelingRepository {
  static readonly standard = () => new RefuelingRepository(services.get(MembersBackEnd).client)

  readonly #client
  readonly #refueling
  readonly #pending
  readonly #settings
  readonly #transactions
  /** One with what was bought. */
  readonly transaction: ItemResource<RefuelingTransaction, number>

  constructor(client: Client = 'platform') {
    this.#client = client
    this.#refueling = itemResource(Refueling, (id: number) => ({
      client,
      path: path`/customer-transactions/${id}`,
      member: true,
    }))
    this.#pending = itemResource(PendingRefueling, (_: void) => ({
      client,
      path: '/customer-transactions',
      query: { statuses: 'INITIAL,PENDING,AUTHORIZED,UNCOMPLETED' },
      member: true,
      none: [],
      complete: (all: readonly Listed[]) =>
        all.find(({ type, mobileTransactionStatus: status }) => isRunning({ type, status })) ??
        all.find(({ type }) => type === 'INDOOR'),
    }))
    this.#settings = itemResource(RefuelingSettings, (_: void) => ({
      client,
      path: '/config/default-pre-auth-amount-param',
      member: true,
      none: [],
      complete: (preAuthAmount) => ({ preAuthAmount }),
    }))
    this.#transactions = listResource(
      RefuelingTransaction,
      () => ({ client, path: '/customer-transactions', member: true }),
      { newestFirst: true },
    )
    this.transaction = itemResource(RefuelingTransaction, (id) => ({
      client,
      path: path`/customer-transactions/${id}`,
      member: true,
      complete: withProductName,
    }))
  }

  /** Those of the history: whatever has ended, well or not. */
  watchEnded() {
    return this.#transactions.watch().pipe(map((all) => all.filter(({ status }) => ended.has(status))))
  }

  refreshTransactions() {
    return this.#transactions.refresh()
  }

  /** Once one has ended. Never fails. */
  rereadTransactions() {
    return this.#transactions.reread()
  }

  /** Whoever is about to release a pump may have fuelled a moment ago, with another phone. Never fails. */
  async learnTransactionsAnew() {
    await this.#transactions.markStale().catch(() => undefined)
    return this.learnTransactions()
  }

  /** The ids of those that have ended by now: none of them is taken for one that begins. null: nobody can tell. */
  async learnTransactions(): Promise<readonly number[] | null> {
    try {
      await this.#transactions.refreshIfOld()
      const all = await services.get(DatabaseService).getByQuery(RefuelingTransaction)
      return all.map(({ transactionId }) => transactionId)
    } catch {
      return null
    }
  }

  /** One at this pump that has ended, and isn't among those that were known; null: none has. */
  async endedSince(known: readonly number[] | null, { locationCode, pumpNumber }: Pump, sent = Date.now()) {
    if (!known) return null
    await this.#transactions.reread()
    // The phone's clock may be wrong by hours.
    const earliest = sent - 86_400_000
    const [found] = await services.get(DatabaseService).getByQuery(RefuelingTransaction, {
      where: (one) =>
        !known.includes(one.transactionId) &&
        one.type !== 'INDOOR' &&
        one.location === locationCode &&
        // The list needn't tell it.
        (one.pumpNumber ?? pumpNumber) === pumpNumber &&
        (one.date?.getTime() ?? 0) > earliest,
    })
    return found?.transactionId ?? null
  }

  /** What is open, as far as the back end says so. Where it refuses to, the member can begin a refuelling all the same. */
  watchPendingRefueling(): Observable<PendingRefueling | null> {
    return this.#pending.watch().pipe(catchError((error) => (isRefusal(error) ? of(null) : throwError(() => error))))
  }

  refreshPendingRefueling() {
    return this.#pending.refresh()
  }

  /** The one that runs now, not as it was stored; null: none does. */
  async currentPending() {
    await this.#pending.refresh()
    return running(await services.get(DatabaseService).getById(PendingRefueling, 0))
  }

  /** The same, and while one runs and is seen, how it goes on: its end may change the points, too. */
  followPendingRefueling(seen: Observable<boolean>) {
    const ask = async () => {
      if (await this.currentPending()) return
      const { refreshAfterRefueling } = await import('./afterRefueling')
      await refreshAfterRefueling({ status: 'FINISHED' })
    }
    const pending = this.watchPendingRefueling().pipe(map(running))
    const following = pending.pipe(
      map((one) => !!one),
      distinctUntilChanged(),
      switchMap((runs) => (runs ? follow({ ask, every: 5000 }, seen) : EMPTY)),
      ignoreElements(),
    )
    return merge(pending, following)
  }

  /** Once one has begun or ended. Never fails. */
  rereadPendingRefueling() {
    return this.#pending.reread()
  }

  /** One as the phone knows it. */
  storedRefueling(id: number) {
    return services.get(DatabaseService).getById(Refueling, id)
  }

  /** How it stands now. */
  async currentRefueling(id: number) {
    await this.#refueling.refresh(id)
    return this.storedRefueling(id)
  }

  /** Answers its id; null: the back end has named none. */
  async startPumpTransaction({ locationCode, partnerCode, coupons, ...rest }: PumpTransactionRequest) {
    const { data } = await this.#send('/customer-transactions/init-pump-transaction', {
      location: locationCode,
      partner: partnerCode,
      ...rest,
      coupons: coupons?.map(({ code, quantity }) => ({ couponNumbers: [code], quantity })),
    })
    const id = Number((data as { mobileTransactionId?: unknown } | undefined)?.mobileTransactionId)
    return id > 0 ? id : null
  }

  /** Pays for what the till has listed. */
  async processIndoorTransaction(id: number, payment: IndoorPayment) {
    await this.#send(path`/customer-transactions/${id}/process-indoor-transaction`, payment)
    // What had failed before has no more to say.
    await know(Refueling, id, { status: 'PENDING', paymentId: null, paymentStatus: null }).catch(() => undefined)
  }

  /** What the code at a till stands for; null: nothing. */
  async findIndoorTransaction(code: string) {
    const id = /^\d+$/.test(code.trim()) ? Number(code) : 0
    return Number.isSafeInteger(id) && id > 0 ? this.currentRefueling(id) : null
  }

  #send(path: string, body: object) {
    return services.get(ApiClient).request({ client: this.#client, member: true, method: 'POST', path, body })
  }

  watchSettings() {
    return this.#settings.watch()
  }

  refreshSettings() {
    return this.#settings.refresh()
  }
}

const running = (pending: PendingRefueling | null) => (pending?.isRunning ? pending : null)

async function withProductName(answer: { productCode?: string | null }, ask: Ask) {
  const { productCode = null } = answer
  if (!productCode) return answer
  // Without its name the code does.
  const product = await waitBriefly(ask(services.get(ProductsRepository).product.watch(productCode)))
  return { ...answer, productName: product?.name }
}
