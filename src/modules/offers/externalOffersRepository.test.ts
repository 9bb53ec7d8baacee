import { BehaviorSubject, firstValueFrom, of } from 'rxjs'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { AppConfig, PartnerCardConfig } from '../../core/configuration'
import { DatabaseService } from '../../core/database/database'
import { LauncherService } from '../../core/device/launcher'
import { ApiClient } from '../../core/network/apiClient'
import { services } from '../../core/services'
import { CustomerService } from '../customer/customerService'
import { PointsRepository } from '../points/pointsRepository'
import { ExternalOffer } from './externalOffer'
import { ExternalOffersRepository } from './externalOffersRepository'

const done: string[] = []
const note = (what: string, answer?: unknown) => async () => {
  done.push(what)
  return answer
}

beforeEach(() => {
  vi.useFakeTimers()
  done.length = 0
  const request = async ({ method, query }: { method?: string; query?: object }) => {
    if (method) done.push(Object.values(query!).join())
    return { data: [] }
  }
  services.lazy(PartnerCardConfig, () => new PartnerCardConfig({ offersPath: '/offers' }))
  services.lazy(ApiClient, () => ({ request }) as unknown as ApiClient)
  const write = async ([model, freshness]: readonly unknown[]) => {
    if (model === ExternalOffer) done.push(freshness ? 'offers' : 'taken')
    return true
  }
  services.lazy(DatabaseService, () => ({ write }) as unknown as DatabaseService)
  services.lazy(LauncherService, () => ({ launchUrl: note('page', true) }) as unknown as LauncherService)
  services.lazy(CustomerService, () => ({ rereadCustomer: note('member') }) as unknown as CustomerService)
  services.lazy(PointsRepository, () => ({ rereadBalance: note('points') }) as unknown as PointsRepository)
})
afterEach(() => vi.useRealTimers())

test.each([
  ['OPT-IN', 'https://partner.example', ['Z1-T2', 'taken', 'offers', 'member', 'points']],
  ['VISIT WEBSITE', 'https://partner.example', ['page', 'offers', 'member', 'points']],
  ['VISIT WEBSITE', null, []],
  [
    'OPT-IN AND VISIT WEBSITE',
    'https://partner.example',
    ['Z1-T2', 'taken', 'offers', 'page', 'offers', 'member', 'points'],
  ],
  ['OPT-IN AND VISIT WEBSITE', null, ['Z1-T2', 'taken', 'offers', 'member', 'points']],
  [null, 'https://partner.example', []],
])('an offer of the kind %s with the page %s', async (optInType, offerUrl, wanted) => {
  const all = new ExternalOffersRepository().optIn({ code: 'Z1', treatmentCode: 'T2', optInType, offerUrl })
  await vi.runAllTimersAsync()
  await all
  expect(done).toEqual(wanted)
})

test('the offers appear once the member has a card, and only those that are valid; without a path there are none', async () => {
  const customer = new BehaviorSubject<{ identifierNumber: string | null }>({ identifierNumber: null })
  services.lazy(CustomerService, () => ({ watchCustomer: () => customer }) as unknown as CustomerService)
  const offers = [new ExternalOffer({ code: 'Z1' }), new ExternalOffer({ code: 'Z2', endDate: new Date(0) })]
  const database = { knownUpdateRecord: () => ({ date: new Date() }), watchQuery: () => of(offers) }
  services.lazy(DatabaseService, () => database as unknown as DatabaseService)
  services.lazy(AppConfig, () => new AppConfig())
  const shown: unknown[] = []
  new ExternalOffersRepository().watchOffers().subscribe((all) => shown.push(all.map(({ code }) => code)))
  customer.next({ identifierNumber: '7046' })
  expect(shown).toEqual([[], ['Z1']])

  services.lazy(PartnerCardConfig, () => new PartnerCardConfig())
  expect(await firstValueFrom(new ExternalOffersRepository().watchOffers())).toEqual([])
  await new ExternalOffersRepository().refreshOffers()
})
