import { expect, test } from 'vitest'
import { Stage } from '../../core/database/stage'
import { type BenefitsSort, groupPools } from './benefitGroups'
import { BenefitPool } from './benefitPool'
import { withChoices } from './benefitsRepository'

const schema = {
  code: 'STATUS',
  recognitionTiers: [
    { code: 'GOLD', name: 'Gold', priority: 1 },
    { code: 'SILVER', name: 'Silber', priority: 2 },
    { code: 'BRONZE', name: 'Bronze', priority: 3 },
  ],
} as never
const bronze = { code: 'BRONZE', priority: 3 }

const pool = (tierCode: string | null, names: string, more = {}) =>
  BenefitPool.fromJson({
    schemaCode: 'STATUS',
    tierCode,
    availableBenefits: names
      .split(' ')
      .filter(Boolean)
      .map((name) => ({ rewardName: name, chosen: name.startsWith('+') ? [{ benefitId: 1 }] : [] })),
    ...more,
  })
const namesOf = (pools: readonly BenefitPool[]) =>
  pools.map(({ benefits }) => benefits.map(({ rewardName }) => rewardName).join(' '))

test('the member sees what he has, then the higher tiers from the nearest, then what belongs to none', () => {
  const pools = [
    pool('GOLD', 'a'),
    pool('SILVER', 'b', { selectable: true }),
    pool('SILVER', 'c'),
    pool('BRONZE', 'd'),
    pool(null, 'e'),
    pool('OTHER', 'f', { schemaCode: 'CLUB' }),
    pool('GONE', 'g'),
  ]
  const { current, next, other } = groupPools(schema, bronze, pools, ['helperName', 'asc'])
  expect([namesOf(current), namesOf(other)]).toEqual([['d'], ['e', 'f']])
  expect(next.map(({ tierName, anySelectable, ...group }) => [tierName, anySelectable, namesOf(group.pools)])).toEqual([
    ['Silber', true, ['b', 'c']],
    ['Gold', false, ['a']],
  ])
  expect(groupPools(schema, null, pools, ['helperName', 'asc'])).toMatchObject({ current: [], next: [] })
})

test.each<[BenefitsSort, string[]]>([
  [
    ['helperSelected', 'desc'],
    ['+b a c', '', 'd'],
  ],
  [
    ['helperSelected', 'asc'],
    ['a c +b', '', 'd'],
  ],
  [
    ['helperName', 'asc'],
    ['', '+b a c', 'd'],
  ],
  [
    ['helperName', 'desc'],
    ['d', 'c a +b', ''],
  ],
])('sorted by %j', (sort, order) => {
  const pools = [pool('BRONZE', 'a +b c'), pool('BRONZE', ''), pool('BRONZE', 'd')]
  expect(namesOf(groupPools(schema, bronze, pools, sort).current)).toEqual(order)
})

test('a benefit has the picture of its reward and the choices in its own pool; a pool may be empty', async () => {
  const answers: Record<string, unknown> = {
    '/me/rewards': [{ code: 'WASH', firstSmallImageSflId: 'wash' }],
    '/me/chosen-benefits': [
      { rewardCode: 'WASH', benefitPoolId: 1, benefitId: 11 },
      { rewardCode: 'WASH', benefitPoolId: 2, benefitId: 12 },
    ],
  }
  const benefits = [{ rewardCode: 'WASH' }, { rewardCode: 'MUG', firstSmallImageSflId: 'mug' }]
  const pools = await withChoices(
    [{ benefitPoolId: 1, availableBenefits: benefits }, { benefitPoolId: 3 }],
    async ({ path }) => answers[path],
  )
  expect(pools).toMatchObject([
    {
      availableBenefits: [
        { firstSmallImageSflId: 'wash', chosen: [{ benefitId: 11 }] },
        { firstSmallImageSflId: 'mug', chosen: [] },
      ],
    },
    { availableBenefits: [] },
  ])
})

test('what can’t be had beside the pools stays as the phone knows it, unless the member has just changed it', async () => {
  const none = () => Promise.reject(new Error('No answer'))
  const answer = [{ benefitPoolDefinitionId: 7, availableBenefits: [{ rewardCode: 'WASH' }] }]
  const known = { rewardCode: 'WASH', firstSmallImageSflId: 'wash', chosen: [{ benefitId: 11 }] }
  const stage = new Stage(new Map([[BenefitPool, { records: new Map() }]]) as never)
  const read = async (ask: Parameters<typeof withChoices>[1]) => {
    const pools = await withChoices(answer, ask)
    stage.merge(
      BenefitPool,
      pools.map((pool) => BenefitPool.fromJson(pool)),
    )
    return [...stage.all(BenefitPool).values()]
  }
  stage.merge(BenefitPool, [BenefitPool.fromJson({ ...answer[0], availableBenefits: [known] })])
  expect(await read(none)).toMatchObject([{ availableBenefits: [known] }])
  await expect(withChoices(answer, none, true)).rejects.toThrow('No answer')
  // The editors have taken its picture away.
  const [pool] = await read(async ({ path }) => (path === '/me/rewards' ? [{ code: 'WASH' }] : none()))
  expect(pool!.benefits[0]).toMatchObject({ imageId: null, chosen: [{ benefitId: 11 }] })
})
