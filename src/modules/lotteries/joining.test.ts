import { beforeEach, expect, test } from 'vitest'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { canJoin, takesRewards } from './joining'
import { Lottery } from './lottery'

let isAuthorized = true
beforeEach(() => {
  isAuthorized = true
  services.lazy(VyrAuthorizationService, () => ({ isAuthorized }) as VyrAuthorizationService)
})

const day = 24 * 60 * 60 * 1000
const yesterday = new Date(Date.now() - day)
const tomorrow = new Date(Date.now() + day)
const coupon = { status: 'A', joiningMethods: ['R', 'C'] }
const game = { status: 'A', lotteryTypeCode: 'gamification' }

test.each([
  [coupon, true],
  [{ ...coupon, startDate: yesterday, endDate: tomorrow }, true],
  [{ ...coupon, startDate: tomorrow }, false],
  [{ ...coupon, endDate: yesterday }, false],
  [{ ...coupon, status: 'F' }, false],
  [{ ...coupon, joiningMethods: ['R'] }, false],
  [{ status: 'A' }, false],
  [{ ...game, gamificationCode: 'C' }, true],
  [{ ...game, gamificationCode: 'S' }, true],
  [{ ...game, gamificationCode: 'X', joiningMethods: ['C'] }, false],
])('a member can join %o: %s', (values, joinable) => {
  expect(canJoin(new Lottery({ code: 'A', ...values }))).toBe(joinable)
})

test('a guest can once he has logged in, unless the lottery has no beginning', () => {
  isAuthorized = false
  expect(canJoin(new Lottery({ code: 'A', ...coupon, startDate: yesterday }))).toBe(false)
  expect(canJoin(new Lottery({ code: 'A', ...coupon }))).toBe(true)
})

test('rewards are a way into a lottery that is still to be won, and into no game', () => {
  const ways = [coupon, { ...coupon, won: true }, { ...game, joiningMethods: ['R'] }, { joiningMethods: ['C'] }]
  expect(ways.map((values) => takesRewards(new Lottery({ code: 'A', ...values })))).toEqual([true, false, false, false])
})
