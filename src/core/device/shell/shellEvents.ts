import type { PluginListenerHandle } from '@capacitor/core'
import { Observable } from 'rxjs'

/** What a plugin tells, for as long as somebody listens. */
export function events<T>(listen: (take: (event: T) => void) => Promise<PluginListenerHandle>) {
  return new Observable<T>((out) => {
    const listening = listen((event) => out.next(event))
    listening.catch((error) => out.error(error))
    return () => void listening.then((handle) => handle.remove()).catch(() => undefined)
  })
}
