import { combineLatest, defer, map, type Observable } from 'rxjs'
import { DatabaseService } from '../../core/database/database'
import { anyOf, combine, type DatabaseQuery, evaluate } from '../../core/database/query'
import { ApiClient, type Call, type Client, readList } from '../../core/network/apiClient'
import { MembersBackEnd } from '../../core/network/endpoints'
import { path } from '../../core/network/path'
import { type ItemResource, ifFound, itemResource, listResource } from '../../core/network/resource'
import { DictionariesRepository } from '../../core/reference/dictionaries'
import { ParametersService } from '../../core/reference/parametersService'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { waitBriefly } from '../../core/waitBriefly'
import { Transaction, TransactionSubscriptionBill } from './transaction'

/** What the programme has booked for the member. */
export class TransactionsRepository {
  static readonly standard = () => new TransactionsRepository(services.get(MembersBackEnd).client)

  readonly #transactions
  /** One with all that is known of it. */
  readonly transaction: ItemResource<Transaction, number>

  constructor(client: Client = 'platform') {
    this.#transactions = listResource(
      Transaction,
      () => ({
        client,
        path: '/me/transactions',
        member: true,
        furtherQuery: displayedTypes,
        meanwhile: naming,
        complete: async (answer) => (answer as readonly Coded[]).map(await naming()),
      }),
      { newestFirst: true },
    )
    const isPlatform = client === 'platform'
    this.transaction = itemResource(Transaction, (id) => ({
      client,
      path: isPlatform ? path`/me/account/transactions/${id}` : path`/me/transactions/${id}`,
      member: true,
      meanwhile: naming,
      async complete(answer, ask) {
        const one = (await naming())(answer as Coded)
        return isPlatform && one.type === 'SR' && one.trnNo
          ? { ...one, subscriptionBill: (await waitBriefly(billOf(one.trnNo, ask))) ?? (await knownBill(id)) }
          : one
      },
    }))
  }

  /** The member's own: the phone also keeps what he has opened of others in his household. */
  watchTransactions(): Observable<readonly Transaction[]> {
    return this.#transactions.watch().pipe(
      map((all) => {
        const { memberId } = services.get(VyrAuthorizationService)
        return all.filter(({ customerId }) => !customerId || !memberId || customerId === memberId)
      }),
    )
  }

  /** Of the types that the editors let members see. `customerId` names another member of the household. */
  watchDisplayed(query?: DatabaseQuery, customerId?: number) {
    return combineLatest([
      customerId === undefined ? this.watchTransactions() : defer(() => this.#bookedFor(customerId)),
      services.get(ParametersService).watch('VYR_DISPLAYED_TRANSACTION_TYPES'),
    ]).pipe(
      map(([all, types]) =>
        evaluate(Transaction, all, combine(types.length ? { filter: anyOf('type', types) } : null, query)),
      ),
    )
  }

  async refresh() {
    await Promise.all([
      waitBriefly(services.get(ParametersService).fresh('VYR_DISPLAYED_TRANSACTION_TYPES')),
      this.#transactions.refresh(),
    ])
  }

  /** The phone keeps what is the member's own. */
  async #bookedFor(customerId: number): Promise<readonly Transaction[]> {
    const query = { customerId: String(customerId), ...(await displayedTypes()) }
    const call = { client: 'platform', path: '/me/account/transactions', query, member: true } as const
    const [{ data }, name] = await Promise.all([services.get(ApiClient).request(call), naming()])
    return readList(Transaction, (data as readonly Coded[]).map(name))
  }

  /** After a booking. Never fails. */
  rereadTransactions() {
    return this.#transactions.reread()
  }
}

async function displayedTypes(): Promise<Record<string, string>> {
  const types = await waitBriefly(services.get(ParametersService).get('VYR_DISPLAYED_TRANSACTION_TYPES'))
  return types?.length ? { transactionTypes: types.join() } : {}
}

async function billOf(billId: string, ask: (call: Call) => Promise<unknown>) {
  const call = { client: 'platform', path: '/me/subscription-service/bills', query: { billId }, member: true } as const
  const [bill = null] = ((await ifFound(ask(call))) ?? []) as readonly unknown[]
  return bill
}

async function knownBill(transactionId: number) {
  const bill = (await services.get(DatabaseService).getById(Transaction, transactionId))?.subscriptionBill
  return bill && TransactionSubscriptionBill.toJson(bill)
}

interface Coded {
  /** Of the bill that a subscription was booked for. */
  trnNo?: string
  type?: string
  typeName?: string
  status?: string
  statusName?: string
}

/** Without the dictionaries the back end's own names do. */
async function naming() {
  const { dictionary } = services.get(DictionariesRepository)
  const [types, statuses] = await Promise.all(
    ['TRANSACTION_TYPES', 'TRANSACTION_STATUSES'].map((code) => waitBriefly(dictionary.watch(code))),
  )
  return (one: Coded) => ({
    ...one,
    typeName: types?.nameOf(one.type ?? null) ?? one.typeName,
    statusName: statuses?.nameOf(one.status ?? null) ?? one.statusName,
  })
}
