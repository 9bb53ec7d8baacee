/*
 * Tells where the member is and whether he lets the app know. Permission and request share one
 * translation of the plugin's answer. Each subscriber to fixes starts a quick look and a lasting
 * watch of his own, which ends with the subscription.
 */
import { Geolocation, type PermissionStatus } from '@capacitor/geolocation'
import { AndroidSettings, IOSSettings, NativeSettings } from 'capacitor-native-settings'
import { Observable } from 'rxjs'
import { type Fix, fixOf, type LocationPermission, type Positions } from '../positions'

const switchedOff = ['OS-PLUG-GLOC-0007', 'OS-PLUG-GLOC-0009', 'OS-PLUG-GLOC-0017']

/** An approximate position is one too: who needs a better one looks at how exact it is. */
async function read(status: Promise<PermissionStatus>): Promise<LocationPermission> {
  try {
    const { location, coarseLocation } = await status
    if (location === 'granted' || coarseLocation === 'granted') return 'granted'
    // The remaining states, "prompt" and "denied", go through as they are.
    return location === 'prompt-with-rationale' ? 'refused' : location
  } catch (error) {
    // These codes mean that the phone's own location is off; other failures go on to the caller.
    if (switchedOff.includes((error as { code?: string }).code ?? '')) return 'off'
    throw error
  }
}

const day = 24 * 60 * 60 * 1000

export const shellPositions: Positions = {
  permission: () => read(Geolocation.checkPermissions()),
  request: () => read(Geolocation.requestPermissions()),
  fixes: new Observable<Fix | null>((subscriber) => {
    // Set by the watch's first real position. The quick answer may be a day old, so it must not
    // follow a fresh one.
    let known = false
    Geolocation.getCurrentPosition({ maximumAge: day, timeout: 1000 }).then(
      (position) => !known && subscriber.next(fixOf(position)),
      () => !known && subscriber.next(null),
    )
    const watching = Geolocation.watchPosition(
      { enableHighAccuracy: true, interval: 2000, minimumUpdateInterval: 1000 },
      (position) => {
        known ||= !!position
        subscriber.next(position && fixOf(position))
      },
    )
    // Where it couldn't begin there is nothing to end.
    watching.catch(() => subscriber.next(null))
    // Unsubscribing may come before the watch has its id, so clearing waits for it.
    return () => watching.then((id) => Geolocation.clearWatch({ id })).catch(() => undefined)
  }),
  openSettings: async () => {
    const settings = { optionAndroid: AndroidSettings.Location, optionIOS: IOSSettings.App }
    return (await NativeSettings.open(settings)).status
  },
}
