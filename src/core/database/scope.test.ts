import { expect, test } from 'vitest'
import type { Change } from './database'
import { bool, long, optional } from './fields'
import { DatabaseUpdateDatabaseModel } from './freshness'
import { defineModel, type Stored } from './model'
import { EncryptionTestDatabaseModel } from './openStore'
import { scopeOf } from './scope'

const model = (name: string, more: Pick<Stored<'liked'>, 'boundTo' | 'ofMember' | 'ofGuest'>) =>
  defineModel(name, () => ({ id: long(), liked: optional(bool()) }), { id: 'id', ...more })

const models = [
  DatabaseUpdateDatabaseModel,
  EncryptionTestDatabaseModel,
  model('Coupon', { boundTo: 'member' }),
  model('Payment', { boundTo: ['member', 'project', 'language'] }),
  model('Station', { boundTo: 'programme', ofMember: ['liked'] }),
  model('Reward', { boundTo: 'member', ofMember: ['liked'], ofGuest: true }),
  model('Page', { boundTo: 'project' }),
]

test.each<[Change, string[], string[]]>([
  ['member', ['Coupon', 'Payment', 'Reward'], ['Station']],
  ['login', ['Coupon', 'Payment'], ['Station', 'Reward']],
  ['programme', ['Coupon', 'Payment', 'Station', 'Reward'], []],
  ['project', ['Payment', 'Page'], []],
  ['language', ['DatabaseUpdateDatabaseModel', 'Payment'], []],
  ['everything', ['DatabaseUpdateDatabaseModel', 'Coupon', 'Payment', 'Station', 'Reward', 'Page'], []],
])('%s: %j go, %j lose what was the member’s', (change, gone, kept) => {
  const scope = scopeOf(change, models)
  expect(scope.gone.map(({ modelName }) => modelName)).toEqual(gone)
  expect(scope.kept.map(({ modelName }) => modelName)).toEqual(kept)
})
