import { firstValueFrom, NEVER, of, throwError } from 'rxjs'
import { afterEach, expect, test, vi } from 'vitest'
import { ProgressTrackersRepository } from '../../core/reference/progressTrackers'
import { services } from '../../core/services'
import { CustomerService } from '../customer/customerService'
import { customerTiers } from '../customer/tiers/tiers'
import { PointsRepository } from '../points/pointsRepository'
import { refreshRecognition, watchRecognition } from './recognition'

afterEach(() => vi.useRealTimers())

test.each([
  ['of the tracker’s scheme', 'FUEL', 'STATUS', ['STATUS']],
  ['of the programme’s own, where the tracker names none', 'FUEL', null, ['own']],
  ['of the programme’s own, where the editors name no tracker', '', null, ['own']],
])('a pull fetches the tier %s', async (_, code, recognitionSchemaCode, fetched) => {
  const tiers: string[] = []
  const tracker = { refresh: async () => {}, watch: () => of({ recognitionSchemaCode }) }
  const note = async (schema: string) => void tiers.push(schema)
  vi.spyOn(customerTiers, 'refresh').mockImplementation(note)
  const customers = { refreshCustomer: async () => {}, refreshTier: () => note('own') }
  services.lazy(ProgressTrackersRepository, () => ({ tracker }) as never)
  services.lazy(CustomerService, () => customers as never)
  services.lazy(PointsRepository, () => ({ refreshBalance: async () => {} }) as never)
  await Promise.all(refreshRecognition(code))
  expect(tiers).toEqual(fetched)
})

test.each([
  ['takes long keeps its place', NEVER, 'coming'],
  ['can’t be had leaves the rest', throwError(() => new Error('No connection')), undefined],
])('what %s', async (_, answer, shown) => {
  vi.useFakeTimers()
  services.lazy(ProgressTrackersRepository, () => ({ tracker: { watch: () => answer } }) as never)
  services.lazy(CustomerService, () => ({ watchCustomer: () => of(null), watchTier: () => answer }) as never)
  services.lazy(PointsRepository, () => ({ watchBalance: () => answer }) as never)
  const home = firstValueFrom(watchRecognition('FUEL'))
  await vi.advanceTimersByTimeAsync(2000)
  // Without the tracker the programme's own scheme tells the tier.
  const tracker = shown ?? null
  expect(await home).toEqual({ customer: null, tracker, tier: shown, balance: shown })
})
