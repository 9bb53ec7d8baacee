import { lastValueFrom, of } from 'rxjs'
import { expect, test } from 'vitest'
import { CmsConfiguration } from '../../../core/configuration'
import { services } from '../../../core/services'
import { VyrAuthorizationService } from '../../../core/session'
import type { CmsNavigationItem } from '../../cms/navigations'
import { MessagesRepository } from '../../messages/messagesRepository'
import { RefuelingRepository } from '../../refueling/refuelingRepository'
import { SurveysRepository } from '../../surveys/surveysRepository'
import { moreMenuGroups } from './moreMenu'
import { watchWaiting } from './moreMenuBadge'

const item = (alias: string, order: number | null = null, children: CmsNavigationItem[] = []): CmsNavigationItem => ({
  alias,
  name: children.length ? `The ${alias}` : null,
  order,
  properties: [],
  children,
  property: () => '',
})
const shown = (items: CmsNavigationItem[], hasCard = false, isMember = true) =>
  moreMenuGroups({ items }, hasCard, isMember).map(({ name, entries }) => [name, ...entries.map(({ kind }) => kind)])

test('loose entries stand in groups of their own without a heading, where the editors have them', () => {
  const account = item('account', 2, [item('points', 2), item('profile', 1)])
  expect(shown([item('settings', 3), account, item('faq', 1)])).toEqual([
    [null, 'faq'],
    ['The account', 'profile', 'points'],
    [null, 'settings'],
  ])
})

test('shows each kind once, and leaves out what the app or this person has no use for', () => {
  const help = item('help', 1, [item('faq'), item('teleport'), item('constructor')])
  const empty = item('rest', 2, [item('faq'), item('teleport')])
  expect(shown([help, empty])).toEqual([['The help', 'faq']])

  const mixed = [item('logout'), item('walkthrough'), item('refer_friend')]
  expect(shown(mixed, true)).toEqual([[null, 'logout', 'refer_friend']])
  expect(shown(mixed, false)).toEqual([[null, 'logout']])
  expect(shown(mixed, false, false)).toEqual([[null, 'walkthrough']])
})

test('a menu without entries gives the one that the app brings', () => {
  expect(moreMenuGroups({ items: [] }, false, true).map(({ code }) => code)).toEqual([
    'account',
    'community',
    'help',
    'settings',
  ])
})

test('what waits is counted without a menu of the editors, too', async () => {
  const none = { watchPendingRefueling: () => of(null), watchUnfilled: () => of([]) }
  const register = (key: abstract new (...args: never[]) => unknown, made: object) => services.lazy(key, () => made)
  register(CmsConfiguration, new CmsConfiguration({ navigationsEnabled: false }))
  register(VyrAuthorizationService, { isAuthorized: true })
  register(MessagesRepository, { watchUnreadCount: () => of(2) })
  register(RefuelingRepository, none)
  register(SurveysRepository, none)
  expect(await lastValueFrom(watchWaiting())).toBe(2)
})
