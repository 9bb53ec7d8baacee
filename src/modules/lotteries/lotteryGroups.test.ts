import { expect, test } from 'vitest'
import { Lottery } from './lottery'
import { groupLotteries } from './lotteryGroups'

const day = 24 * 60 * 60 * 1000
const ended = { status: 'A', endDate: new Date(Date.now() - day) }

test.each([
  [{ status: 'A', joiningMethods: ['C'] }, ['all']],
  [{ status: 'A', joiningMethods: ['R', 'X'], instantWin: true }, ['all', 'instantWin']],
  [{ status: 'A', joiningMethods: ['X'] }, []],
  [{ status: 'A', lotteryTypeCode: 'gamification', instantWin: false }, ['instantWin']],
  [{ ...ended, joiningMethods: ['C'], instantWin: true }, []],
  [{ status: 'A', startDate: new Date(Date.now() + day), joiningMethods: ['C'] }, []],
  [{ status: 'F', won: true, participating: true }, ['won']],
  [{ status: 'F', won: false, participating: true }, ['participating']],
  [{ status: 'F', participating: true }, []],
])('%o stands in %j', (values, expected) => {
  const groups = groupLotteries([new Lottery({ code: 'A', ...values })])
  expect(Object.entries(groups).flatMap(([name, lotteries]) => (lotteries.length ? name : []))).toEqual(expected)
})
