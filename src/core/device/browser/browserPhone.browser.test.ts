import { expect, test, vi } from 'vitest'
import { AppStoreLookupConfig } from '../../configuration'
import { services } from '../../services'
import { FurtherTap } from '../openOutside'
import { browserPhone } from './browserPhone'

const opened = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(() => {})
services.lazy(FurtherTap, () => ({ ask: async () => true }))

test.each([
  ['an iPhone', 'iPhone', '123', true, ['https://apps.apple.com/app/id123?action=write-review']],
  ['an iPhone whose store lacks the app', 'iPhone', '', true, []],
  ['another phone, which asks the store that it has', 'Android', '123', false, []],
])('%s takes the stars where its own store does', async (_, userAgent, appleId, asked, pages) => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(userAgent)
  services.lazy(AppStoreLookupConfig, () => new AppStoreLookupConfig({ appleId }))
  opened.mockClear()
  expect(await browserPhone.store.requestReview()).toBe(asked)
  expect(opened.mock.contexts.map((link) => (link as HTMLAnchorElement).href)).toEqual(pages)
})
