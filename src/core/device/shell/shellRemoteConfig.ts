import { registerPlugin } from '@capacitor/core'
import type { FirebaseRemoteConfigPlugin } from '@capacitor-firebase/remote-config'
import { Observable } from 'rxjs'
import type { RemoteConfig } from '../remoteConfig'

const plugin = registerPlugin<FirebaseRemoteConfigPlugin>('FirebaseRemoteConfig')
const seconds = (milliseconds: number) => Math.round(milliseconds / 1000)

export const shellRemoteConfig: RemoteConfig = {
  async values() {
    const { values } = await plugin.getAll()
    return Object.fromEntries(Object.entries(values).map(([key, { value }]) => [key, value]))
  },
  async fetch({ signals, timeout, minimumInterval }) {
    await plugin.setSettings({
      fetchTimeoutInSeconds: seconds(timeout),
      minimumFetchIntervalInSeconds: seconds(minimumInterval),
    })
    await plugin.setCustomSignals({ customSignals: signals })
    await plugin.fetchAndActivate()
  },
  updates: new Observable((out) => {
    const listening = plugin.addConfigUpdateListener((event) => event && out.next())
    listening.catch((error) => out.error(error))
    return () => void listening.then((id) => plugin.removeConfigUpdateListener({ id })).catch(() => undefined)
  }),
}
