import { expect, test, vi } from 'vitest'
import { AppStoreLookupConfig } from '../../configuration'
import { services } from '../../services'
import { FurtherTap } from '../openOutside'
import { browserPhone } from './browserPhone'

const opened = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(() => {})
const ask = vi.fn(async () => true)
services.lazy(FurtherTap, () => ({ ask }))

test.each([
  ['just after a tap', true, true, 0, 1],
  ['long after it, once he has tapped again', false, true, 1, 1],
  ['not at all when he doesn’t', false, false, 1, 0],
])('a page opens %s', async (_, isActive, again, questions, pages) => {
  vi.spyOn(navigator.userActivation, 'isActive', 'get').mockReturnValue(isActive)
  ask.mockClear().mockResolvedValue(again)
  opened.mockClear()
  expect(await browserPhone.openOutside('https://a.de/')).toBe(pages > 0)
  expect([ask.mock.calls.length, opened.mock.calls.length]).toEqual([questions, pages])
})

test.each([
  ['an iPhone', 'iPhone', '123', true, ['https://apps.apple.com/app/id123?action=write-review']],
  ['an iPhone whose store lacks the app', 'iPhone', '', true, []],
  ['another phone, whose store’s link the app knows', 'Android', '123', false, []],
])('%s: the stars go to its own store', async (_, userAgent, appleId, asked, pages) => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(userAgent)
  vi.spyOn(navigator.userActivation, 'isActive', 'get').mockReturnValue(true)
  services.lazy(AppStoreLookupConfig, () => new AppStoreLookupConfig({ appleId }))
  opened.mockClear()
  expect(await browserPhone.store.requestReview()).toBe(asked)
  expect(opened.mock.contexts.map((link) => (link as HTMLAnchorElement).href)).toEqual(pages)
})
