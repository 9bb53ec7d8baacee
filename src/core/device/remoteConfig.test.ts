import { Subject } from 'rxjs'
import { expect, test } from 'vitest'
import { FirebaseSettings } from '../configuration'
import { services } from '../services'
import { RemoteConfigService } from './remoteConfig'

services.lazy(FirebaseSettings, () => new FirebaseSettings())

test('what is in force stays when it can’t be read again, or the service tells of no changes', async () => {
  const answers: (() => Promise<Record<string, string>>)[] = [
    async () => ({ maintenance_mode: 'true' }),
    () => Promise.reject(new Error('busy')),
  ]
  const updates = new Subject<void>()
  const remoteConfig = { values: () => answers.shift()!(), fetch: async () => {}, updates }
  const seen: object[] = []
  new RemoteConfigService({ remoteConfig }).watch().subscribe((values) => seen.push(values))
  await expect.poll(() => seen).toEqual([{ maintenance_mode: 'true' }])
  updates.next()
  await expect.poll(() => answers.length).toBe(0)
  await Promise.resolve()
  // An error that nobody takes would reach the window, and fail this test.
  updates.error(new Error('No services of Google’s'))
  await new Promise((resolve) => setTimeout(resolve, 10))
  expect(seen).toHaveLength(1)
})
