import { firstValueFrom, of, throwError } from 'rxjs'
import { expect, test } from 'vitest'
import { AppConfig } from '../../core/configuration'
import { DatabaseService } from '../../core/database/database'
import { ApiClient, type Call, readItem } from '../../core/network/apiClient'
import { MembersBackEnd } from '../../core/network/endpoints'
import { DictionariesRepository } from '../../core/reference/dictionaries'
import { ParametersService } from '../../core/reference/parametersService'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { t } from '../../core/translations/texts'
import { Transaction } from './transaction'
import { TransactionsRepository } from './transactionsRepository'

const register = (key: abstract new (...args: never[]) => unknown, made: object) => services.lazy(key, () => made)
const stored = (all: readonly object[]) => ({
  knownUpdateRecord: () => ({ date: new Date(), forced: false }),
  watchQuery: () => of(all),
})

test('what the member has opened of others in his household is not in his own history', async () => {
  register(AppConfig, new AppConfig())
  register(VyrAuthorizationService, { memberId: 1 })
  register(ParametersService, { watch: () => of([]) })
  register(DatabaseService, stored([1, 2, null].map((customerId) => new Transaction({ transactionId: 7, customerId }))))
  const repository = new TransactionsRepository()
  for (const shown of [repository.watchTransactions(), repository.watchDisplayed()])
    expect((await firstValueFrom(shown)).map(({ customerId }) => customerId)).toEqual([1, null])
})

const names: Record<string, string> = { BR: 'Prämie', B: 'Gebucht' }
const nameOf = (code: string) => names[code] ?? null

test.each([
  ['asks for all types', [], undefined, of({ nameOf }), ['Prämie', 'Gebucht']],
  ['asks for those that the editors show', ['BR', 'PT'], 'BR,PT', of({ nameOf }), ['Prämie', 'Gebucht']],
  ['takes its own names', [], undefined, throwError(() => new Error('No dictionary')), ['Reward', 'Booked']],
])('the history %s', async (_, types, asked, names, texts) => {
  const calls: Call[] = []
  const saved: Transaction[] = []
  register(ParametersService, { get: async () => types, fresh: async () => types })
  register(DictionariesRepository, { dictionary: { watch: () => names } })
  register(ApiClient, {
    async request(call: Call) {
      calls.push(call)
      return { data: [{ transactionId: 1, type: 'BR', typeName: 'Reward', status: 'B', statusName: 'Booked' }] }
    },
  })
  const merge = (_: unknown, items: Transaction[]) => void saved.push(...items)
  register(DatabaseService, {
    write: async (_: unknown, action: (tx: object) => unknown) => action({ merge, put: () => {} }),
  })
  await new TransactionsRepository().refresh()
  expect(calls.map(({ query }) => query?.transactionTypes)).toEqual([asked])
  expect([saved[0]!.typeName, saved[0]!.statusName]).toEqual(texts)
})

test.each([
  ['platform', 'Einkauf im Shop'],
  ['gateway', t('ext.transactions.general.fueling')],
] as const)('on the %s, a purchase is called %s', (client, name) => {
  register(MembersBackEnd, new MembersBackEnd(client))
  expect(readItem(Transaction, { transactionId: 1, type: 'ER', typeName: 'Einkauf im Shop' }).typeName).toBe(name)
})
