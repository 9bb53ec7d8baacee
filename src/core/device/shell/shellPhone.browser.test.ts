import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { nativePlugin } from '../../../../shells/nativePlugin'
import { AppStoreLookupConfig } from '../../configuration'
import { services } from '../../services'
import { MissingPluginException, type Phone, UnlockException } from '../phone'
import { PickPhotoException } from '../pickPhoto'

// The plugins' own Android code says which methods there are, so that a call which no phone answers fails here too.
const sources = import.meta.glob<string>(
  [
    '/node_modules/@capacitor/*/android/src/main/**/*.{java,kt}',
    '/node_modules/@capacitor-community/*/android/src/main/**/*.java',
    '/node_modules/@aparajita/*/android/src/main/**/*.java',
    '/node_modules/@capacitor-firebase/*/android/src/main/**/*Plugin.java',
    '/node_modules/@capawesome/*/android/src/main/**/*Plugin.java',
  ],
  { query: '?raw', import: 'default', eager: true, exhaustive: true },
)
/**
 * Capacitor sends a method to nativePromise if its rtype is "promise", and to nativeCallback
 * otherwise. Listening needs the second way, as one call brings many events.
 */
const listening = ['addListener', 'removeListener'].map((name) => ({ name, rtype: 'none' }))
const headers = Object.values(sources).flatMap((source) => {
  // A source file that declares no plugin yields no name, and so no header.
  const { name, methods } = nativePlugin(source) ?? {}
  return name ? { name, methods: [...methods!.map((name) => ({ name, rtype: 'promise' })), ...listening] } : []
})

/**
 * Gets the options of the call. What it returns is the plugin's result; what it throws is the
 * plugin's failure.
 */
type Answer = (options: Record<string, unknown>) => unknown
const answers = new Map<string, Answer>()
const calls: [string, Record<string, unknown>][] = []
/**
 * By event name alone, whichever plugin it belongs to: a second listener for the same name takes
 * the place of the first.
 */
const listeners = new Map<unknown, (event: unknown) => void>()
let phone: Phone

// The globals must stand before the phone is imported: shellPhone already asks for the platform,
// and calls plugins, while it loads.
beforeEach(async () => {
  answers.clear()
  calls.length = 0
  Object.assign(globalThis, {
    androidBridge: {},
    Capacitor: {
      PluginHeaders: headers,
      // Records before it answers, so a call that is refused can be looked up too. Without an
      // answer a call succeeds with undefined, and tests need to prepare only what they care
      // about.
      nativePromise: async (plugin: string, method: string, options: Record<string, unknown> = {}) => {
        calls.push([`${plugin}.${method}`, options])
        return answers.get(`${plugin}.${method}`)?.(options)
      },
      // The event name also serves as the id of the callback, which is enough to find the listener
      // again when it is removed.
      nativeCallback: (_: string, method: string, { eventName }: Record<string, unknown>, take: () => void) => {
        if (method === 'addListener') listeners.set(eventName, take)
        else listeners.delete(eventName)
        return eventName
      },
    },
  })
  phone = await (await import('../findPhone')).findPhone()
})
// Otherwise a later test that waits for an event name could find the listener of an earlier one
// and go on too soon.
afterEach(() => listeners.clear())

const channel = { id: 'news', name: 'Neues', description: 'Angebote' }
/**
 * The options of each call of that name, in order. An empty list means that the call was never
 * made.
 */
const options = (call: string) => calls.filter(([name]) => name === call).map(([, options]) => options)
/**
 * An answer that fails as a plugin does. The class comes from the same module that the phone uses,
 * so its instanceof checks hold; the cast lets through codes that are the plugins' own and not
 * Capacitor's.
 */
const refuse = (message: string, code?: string) => async () => {
  const { CapacitorException } = await import('@capacitor/core')
  throw new CapacitorException(message, code as never)
}

// What is not there comes back as null, not as an error. The access in the recorded options shows
// that the default which shellKeychain sets just before writing reaches the write itself.
test('a secret is bound to this phone and comes back as it was', async () => {
  const kept = new Map<unknown, unknown>()
  answers.set('SecureStorage.internalSetItem', ({ prefixedKey, data }) => void kept.set(prefixedKey, data))
  answers.set('SecureStorage.internalGetItem', ({ prefixedKey }) => ({ data: kept.get(prefixedKey) ?? null }))
  expect(await phone.keychain.get('AuthorizationToken')).toBeNull()
  await phone.keychain.set('AuthorizationToken', '{"access_token":"a"}')
  expect(await phone.keychain.get('AuthorizationToken')).toBe('{"access_token":"a"}')
  expect(options('SecureStorage.internalSetItem')).toMatchObject([{ access: 3, sync: false }])
})

// The second call finds the screen at 1 already. If it remembered that, null would restore 1; the
// value from before the first call, 0.3, has to survive it.
test('the screen gets back the brightness that it had before the first code', async () => {
  let brightness = 0.3
  answers.set('ScreenBrightness.getBrightness', () => ({ brightness }))
  answers.set('ScreenBrightness.setBrightness', (options) => {
    brightness = options.brightness as number
  })
  await phone.setBrightness(1)
  await phone.setBrightness(1)
  await phone.setBrightness(null)
  expect(brightness).toBe(0.3)
})

// Slashes become underscores, which gives ".._.._databases_Rechnung März.pdf"; then the leading
// dots go, which leaves "_.._databases_Rechnung März.pdf". Letters of any language and spaces
// stay.
test('a file is handed over from its own folder, whatever its name says', async () => {
  answers.set('Filesystem.writeFile', ({ path }) => ({ uri: `file:///cache/${path}` }))
  await phone.openFile(new File(['Hallo'], '../../databases/Rechnung März.pdf'))
  expect(options('Filesystem.writeFile')).toMatchObject([
    { path: 'handed-over/_.._databases_Rechnung März.pdf', data: btoa('Hallo') },
  ])
  expect(options('FileViewer.openDocumentFromLocalPath')).toEqual([
    { path: 'file:///cache/handed-over/_.._databases_Rechnung März.pdf' },
  ])
})

// Three endings: no failure gives true, the exact text "Share canceled" gives false, and any other
// failure reaches the caller as it is.
test('sharing with nobody is no failure', async () => {
  expect(await phone.share({ text: 'Hallo' })).toBe(true)
  answers.set('Share.share', refuse('Share canceled'))
  expect(await phone.share({ text: 'Hallo' })).toBe(false)
  answers.set('Share.share', refuse('Unsupported url'))
  await expect(phone.share({ url: 'x' })).rejects.toThrow('Unsupported url')
})

// One code for each way through unlock: given up answers false, two known refusals get their own
// reason, and a code in neither list becomes "other".
test.each([
  ['userCancel', false],
  ['biometryLockout', 'locked'],
  ['noDeviceCredential', 'notConfigured'],
  ['invalidContext', 'other'],
])('an unlock that ends with %s: %s', async (code, outcome) => {
  answers.set('BiometricAuthNative.internalAuthenticate', refuse('', code))
  const answer = phone.unlock('Bitte bestätigen').catch((error) => error instanceof UnlockException && error.reason)
  expect(await answer).toBe(outcome)
  expect(options('BiometricAuthNative.internalAuthenticate')).toMatchObject([{ androidTitle: 'Bitte bestätigen' }])
})

// Needs no expect: if closing rejected, the test would fail by itself.
test('a page that has closed already is no failure', async () => {
  answers.set('Browser.close', refuse('No active window to close!'))
  await phone.closeInAppBrowser()
})

// Only what the phone asks at call time turns to iOS here; what it decided while loading stays
// Android's. The store gives the same answer throughout, so the appleId alone makes the
// difference.
test('an iPhone looks for a newer app, and finds the way to it, by what the store calls the app', async () => {
  const { Capacitor } = await import('@capacitor/core')
  const platform = vi.spyOn(Capacitor, 'getPlatform').mockReturnValue('ios')
  answers.set('AppUpdate.getAppUpdateInfo', () => ({ updateAvailability: 2 }))
  services.lazy(AppStoreLookupConfig, () => new AppStoreLookupConfig({ country: 'de' }))
  expect(await phone.store.hasUpdate()).toBe(false)
  services.lazy(AppStoreLookupConfig, () => new AppStoreLookupConfig({ country: 'de', appleId: '123' }))
  expect(await phone.store.hasUpdate()).toBe(true)
  await phone.store.fetchUpdate()
  // One lookup for two questions: without an appleId the store isn't even asked.
  expect([...options('AppUpdate.getAppUpdateInfo'), ...options('AppUpdate.openAppStore')]).toEqual([
    { country: 'de' },
    { appId: '123' },
  ])
  platform.mockRestore()
})

/**
 * The code is what shellPositions goes by; the text plays no part.
 */
const switchedOff = refuse('Location services are not enabled.', 'OS-PLUG-GLOC-0007')
// The approximate permission alone counts as granted. "prompt-with-rationale" means that he has
// said no once and may be asked again, hence "refused" and not "denied".
test.each([
  ['only about where he is', () => ({ location: 'denied', coarseLocation: 'granted' }), 'granted'],
  ['nothing, for good', () => ({ location: 'denied', coarseLocation: 'denied' }), 'denied'],
  ['nothing yet', () => ({ location: 'prompt', coarseLocation: 'prompt' }), 'prompt'],
  ['nothing so far', () => ({ location: 'prompt-with-rationale', coarseLocation: 'prompt-with-rationale' }), 'refused'],
  ['what he likes, as long as the phone itself doesn’t know', switchedOff, 'off'],
])('the member lets the app know %s', async (_, answer, permission) => {
  answers.set('Geolocation.checkPermissions', answer)
  expect(await phone.positions.permission()).toBe(permission)
})

// Both adding and removing a listener go through promises, so the test has to wait for each before
// it looks.
test('a link that comes back reaches the app until it stops listening', async () => {
  const links: string[] = []
  const subscription = phone.links.subscribe((link) => links.push(link))
  await expect.poll(() => listeners.has('appUrlOpen')).toBe(true)
  listeners.get('appUrlOpen')!({ url: 'ruvo://open/points' })
  expect(links).toEqual(['ruvo://open/points'])
  subscription.unsubscribe()
  await expect.poll(() => listeners.has('appUrlOpen')).toBe(false)
})

test('a push message reaches the app, and what the app shows of it comes back with a tap', async () => {
  // An empty token counts as none, so that nobody registers a phone under it.
  answers.set('FirebaseMessaging.getToken', () => ({ token: '' }))
  expect(await phone.push.token()).toBeNull()
  const messages: unknown[] = []
  const taps: unknown[] = []
  const listening = [
    phone.push.opened.subscribe((one) => messages.push(one)),
    phone.notifications.taps.subscribe((one) => taps.push(one)),
  ]
  // This is the later of the two subscriptions, so the test takes the push listener to be there as
  // well.
  await expect.poll(() => listeners.has('localNotificationActionPerformed')).toBe(true)
  listeners.get('notificationActionPerformed')!({ notification: { title: 'Hallo', data: { id: '7' } } })
  // Fields that the message lacks come as null rather than undefined.
  expect(messages).toEqual([{ title: 'Hallo', body: null, data: { id: '7' }, clickAction: null }])

  answers.set('LocalNotifications.checkPermissions', () => ({ display: 'granted' }))
  await phone.notifications.requestPermission(channel)
  const buttons = [{ id: 'SURVEYS', title: 'Mitmachen' }]
  await phone.notifications.show({ id: 7, title: 'Hallo', body: '', buttons, payload: '{"id":"7"}' }, channel)
  const [scheduled] = options('LocalNotifications.schedule')[0]!.notifications as Record<string, unknown>[]
  // The buttons are registered under a type of their own, named after the notification: id 7 gives
  // "buttons_7".
  expect(scheduled).toMatchObject({ id: 7, actionTypeId: 'buttons_7', channelId: 'news', isExactNotification: false })
  // The scheduled notification is sent back just as it was recorded, so the payload comes through
  // only if show has put it in there. The action "tap" is a touch on the notification itself, and
  // no button.
  listeners.get('localNotificationActionPerformed')!({ actionId: 'SURVEYS', notification: scheduled })
  listeners.get('localNotificationActionPerformed')!({ actionId: 'tap', notification: scheduled })
  expect(taps).toEqual([
    { button: 'SURVEYS', payload: '{"id":"7"}' },
    { button: null, payload: '{"id":"7"}' },
  ])
  for (const one of listening) one.unsubscribe()
})

// show must end quietly here: neither a failure nor anything scheduled.
test('a member who wants no notifications is not asked again by each message', async () => {
  answers.set('LocalNotifications.checkPermissions', () => ({ display: 'denied' }))
  await phone.notifications.show({ id: 7, title: 'Hallo', body: '', buttons: [], payload: '' }, channel)
  expect(options('LocalNotifications.schedule')).toEqual([])
})

// These failures carry no code, so shellPhotos looks them up by their text. The first is the
// member's own decision and gives null; a text that it doesn't know becomes "other".
test.each([
  ['User cancelled photos app', null],
  ['User denied access to camera', 'refused'],
  ['Unable to resolve camera activity', 'missing'],
  ['Unable to process image', 'other'],
])('a camera that ends with "%s": %s', async (message, outcome) => {
  answers.set('Camera.getPhoto', refuse(message))
  const answer = phone.photos.pick('camera').catch((error) => error instanceof PickPhotoException && error.reason)
  expect(await answer).toBe(outcome)
})

// The blob's address stands in for the file that the web view would fetch, and can be read twice.
// Both ways, the direct answer and the restored one, have to delete the file by its path.
test('a photo comes to the app also when the phone has ended it behind the camera, and is left nowhere', async () => {
  const photo = { path: 'file:///Pictures/1.jpg', webPath: URL.createObjectURL(new Blob(['photo'])) }
  answers.set('Camera.getPhoto', () => photo)
  expect(await (await phone.photos.pick('camera'))?.text()).toBe('photo')
  const lost = phone.photos.lost()
  await expect.poll(() => listeners.has('appRestoredResult')).toBe(true)
  // Has to arrive within the half second that lost waits, and under the name "Camera"; otherwise
  // lost answers null.
  listeners.get('appRestoredResult')!({ pluginId: 'Camera', success: true, data: photo })
  expect(await (await lost)?.text()).toBe('photo')
  expect(options('Filesystem.deleteFile')).toEqual([{ path: photo.path }, { path: photo.path }])
})

// The answers below behave like a phone that refuses to start a name that is running, and to touch
// one that isn't. Traces that got in each other's way would fail or end with the wrong values.
test('each trace arrives, although the phone runs one of a name at a time', async () => {
  const running = new Map<unknown, object>()
  const ended: object[] = []
  const trace =
    (call: (trace: object, options: Record<string, unknown>) => void) => (options: Record<string, unknown>) => {
      // Fails for a name that isn't running, so a value set too early or too late shows up.
      const found = running.get(options.traceName)
      if (!found) throw new Error('No trace was found with the provided traceName.')
      call(found, options)
    }
  answers.set('FirebasePerformance.startTrace', ({ traceName }) => {
    if (running.has(traceName)) throw new Error('traceName already assigned.')
    running.set(traceName, { traceName })
  })
  answers.set(
    'FirebasePerformance.putAttribute',
    trace((one, { attribute, value }) => Object.assign(one, { [`${attribute}`]: value })),
  )
  answers.set(
    'FirebasePerformance.putMetric',
    trace((one, { metricName, num }) => Object.assign(one, { [`${metricName}`]: num })),
  )
  answers.set(
    'FirebasePerformance.stopTrace',
    trace((one, { traceName }) => running.delete(traceName) && ended.push(one)),
  )

  const { measuring } = phone
  const request = { name: 'network_request', startTime: 1, attributes: { method: 'GET' } }
  // Both are asked for at once under one name. Without taking turns, the second start would find
  // the first running and stop it before its duration was set.
  await Promise.all([20, 30].map((duration) => measuring.recordTrace({ ...request, duration })))
  // The first was never stopped.
  for (const _ of [1, 2]) await measuring.startTrace('app_startup')
  // The second start was refused, so startTrace ended the old trace and began anew. That is why
  // app_startup ends twice, and the error belongs to the second.
  await measuring.stopTrace('app_startup', { error: 'Broken' })
  expect(ended).toEqual([
    { traceName: 'network_request', method: 'GET', duration: 20 },
    { traceName: 'network_request', method: 'GET', duration: 30 },
    { traceName: 'app_startup' },
    { traceName: 'app_startup', error: 'Broken' },
  ])
})

test('reports reach the services outside, a failure with the places that it came through', async () => {
  const { measuring } = phone
  for (const what of ['analytics', 'performance', 'crashes'] as const) await measuring.setEnabled(what, true)
  // Crashlytics takes no null, so shellMeasuring sends an empty text instead.
  await measuring.setUserId('crashes', null)
  await measuring.logEvent('vyr_click', { vyr_click_name: 'like_button' })
  // One line in each engine's style, after a first line that names no place and so must drop out
  // of the result.
  const stack =
    'Error: Broken\n    at show (https://localhost/assets/a.js:12:7)\nopen@https://localhost/assets/b.js:3:1'
  await measuring.recordError({ message: 'Error: Broken', stack, details: { path: '/me' } })
  expect(options('FirebaseCrashlytics.recordException')[0]!.stacktrace).toEqual([
    { functionName: 'show', fileName: 'https://localhost/assets/a.js', lineNumber: 12 },
    { functionName: 'open', fileName: 'https://localhost/assets/b.js', lineNumber: 3 },
  ])
  answers.set('FirebaseRemoteConfig.getAll', () => ({ values: { maintenance_mode: { value: 'true' } } }))
  await phone.remoteConfig.fetch({ signals: { device_id: 'a' }, timeout: 60_000, minimumInterval: 0 })
  // Each value arrives wrapped in an object; the app sees the bare text.
  expect(await phone.remoteConfig.values()).toEqual({ maintenance_mode: 'true' })
})

test('one of our own plugins that this phone lacks is told apart from one that fails', async () => {
  // No Android source above declares this name, so it has no header, and Capacitor itself answers
  // that it is not implemented.
  await expect(phone.invoke('com.quorvan.app_info.plugin', 'getBuildSignature')).rejects.toThrow(MissingPluginException)
})
