import { firstValueFrom } from 'rxjs'
import { expect, test, vi } from 'vitest'
import { ApiConfig, AppConfig } from '../../core/configuration'
import { DatabaseService } from '../../core/database/database'
import { DatabaseUpdateDatabaseModel } from '../../core/database/freshness'
import { IndexedDatabase } from '../../core/database/indexedDatabase'
import { ModelRegistry } from '../../core/database/modelRegistry'
import { ApiClient, type Call } from '../../core/network/apiClient'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { Reward } from './reward'
import { RewardsRepository } from './rewardsRepository'

test('a list that was asked for before a wish does not take it back', async () => {
  const database = new IndexedDatabase(new ModelRegistry([Reward, DatabaseUpdateDatabaseModel]))
  await database.init('key', async () => 'key')
  services.lazy(DatabaseService, () => database)
  services.lazy(ApiConfig, () => new ApiConfig())
  services.lazy(AppConfig, () => new AppConfig())
  services.lazy(VyrAuthorizationService, () => ({ isAuthorized: true }) as VyrAuthorizationService)
  const wished: { code: string }[] = []
  let slow = Promise.resolve()
  const request = vi.fn(async ({ path, method }: Call) => {
    if (method === 'POST') return { data: wished.push({ code: 'CUP' }) }
    const data = path === '/me/wishlist' ? [...wished] : [{ code: 'CUP' }]
    if (path === '/me/wishlist') await slow
    return { data }
  })
  services.lazy(ApiClient, () => ({ request }) as unknown as ApiClient)

  const rewards = new RewardsRepository()
  await rewards.refreshRewards()
  let arrive = () => {}
  slow = new Promise((resolve) => (arrive = resolve))
  const asked = rewards.refreshRewards()
  await vi.waitFor(() => expect(request).toHaveBeenCalledTimes(4))
  await rewards.setWishlisted('CUP', true)
  arrive()
  await asked
  const [cup] = await firstValueFrom(database.watchQuery(Reward))
  expect(cup?.wishlist).toBe(true)
  await database.reset()
})
