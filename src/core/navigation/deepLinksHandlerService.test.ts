import { expect, test, vi } from 'vitest'
import { WebLinksConfig } from '../configuration'
import { services } from '../services'
import { VyrAuthorizationService } from '../session'
import { DeepLinksHandlerService } from './deepLinksHandlerService'
import { link } from './link'
import { route } from './route'

test.each([
  ['https://localhost', 'localhost'],
  ['capacitor://localhost', 'localhost'],
])('a bare path is a link of the app at %s, and so is one to its site', async (origin, host) => {
  vi.stubGlobal('location', { origin, host, protocol: new URL(origin).protocol })
  services.lazy(WebLinksConfig, () => new WebLinksConfig({ ownWebBaseUrls: ['https://www.ruvo.example'] }))
  services.lazy(VyrAuthorizationService, () => ({ isAuthorized: true }) as VyrAuthorizationService)
  const opens = route('news')
  const open = (address: string) => new DeepLinksHandlerService([link({ path: '/news', opens })]).resolve(address)
  expect(await open('/news')).toEqual({ opens })
  expect(await open('https://www.ruvo.example/news')).toEqual({ opens })
  expect(await open('https://elsewhere.example/news')).toBeNull()
  vi.unstubAllGlobals()
})
