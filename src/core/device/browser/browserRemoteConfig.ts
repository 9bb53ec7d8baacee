import { map } from 'rxjs'
import { FirebaseSettings } from '../../configuration'
import { services } from '../../services'
import type { RemoteConfig } from '../remoteConfig'
import { fromOutside } from './browserOutside'
import { browserPreferences as preferences } from './browserStorage'

const key = 'RemoteConfig'
const stored = async (): Promise<{ time: number; values: Record<string, string> }> =>
  JSON.parse((await preferences.get(key)) ?? '{"time":0,"values":{}}')

export const browserRemoteConfig: RemoteConfig = {
  values: async () => (await stored()).values,
  async fetch({ signals, timeout, minimumInterval }) {
    const { webAddress } = services.get(FirebaseSettings)
    if (!webAddress || Date.now() - (await stored()).time < minimumInterval) return
    const signal = AbortSignal.timeout(timeout)
    const response = await fetch(`${webAddress}/remote-config?${new URLSearchParams(signals)}`, { signal })
    if (!response.ok) throw new Error(`Status ${response.status}`)
    await preferences.set(key, JSON.stringify({ time: Date.now(), values: await response.json() }))
  },
  updates: fromOutside('remoteConfig').pipe(map(() => undefined)),
}
