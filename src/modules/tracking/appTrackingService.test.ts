import { expect, test, vi } from 'vitest'
import { PreferencesService } from '../../core/device/storage'
import { services } from '../../core/services'
import { AppTrackingService, type TrackingConsents } from './appTrackingService'

test('what the member takes back in one window holds in the others at once', async () => {
  const get = async () => true
  services.lazy<unknown>(PreferencesService, () => ({ get, set: vi.fn() }))
  const [here, there] = [new AppTrackingService(), new AppTrackingService()]
  const heard: TrackingConsents[] = []
  there.consents.subscribe((consents) => heard.push(consents))
  await expect.poll(() => heard).toEqual([{ analytics: true, crashes: true }])
  await here.updateTracking({ analytics: false, crashes: false })
  await expect.poll(() => heard.at(-1)).toEqual({ analytics: false, crashes: false })
})
