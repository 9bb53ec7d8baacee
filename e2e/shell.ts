import type { BrowserContext, Page } from 'playwright'
import { nativePlugins } from '../shells/nativePlugins.ts'

/** Where the shell's settings say that the back ends are. Nothing on a web page of another origin may call them. */
const backEnds = 'https://api.ruvo.example'

interface Options extends Record<string, unknown> {
  key: string
  value: string
  prefixedKey: string
  data: string
  url: string
  method: string
  headers: Record<string, string>
  serverUrl: string
  path: string
  contentType: string
}
/** What the shell puts into the page. */
interface Shell {
  askPhone: (call: string, options: unknown) => Promise<object>
  Capacitor: { fromNative: (answer: object) => void }
  listeners: Record<string, object>
}

type Answer = (options: Options) => unknown

/** The phone's own code fails: the page hears the name of its exception. */
class PhoneError extends Error {
  constructor(readonly code: string) {
    super(`The phone says ${code}`)
  }
}

/** A call of anything else fails, as on a phone. */
const pluginHeaders = () =>
  nativePlugins('android').map(({ name, methods }) => ({
    name,
    methods: [
      ...methods.map((method) => ({ name: method, rtype: 'promise' })),
      ...['addListener', 'removeListener'].map((method) => ({ name: method, rtype: 'callback' })),
    ],
  }))

/**
 * Makes the pages of a browser run as in the Android shell: with Capacitor's own bridge, behind which we play the phone.
 * `asked` grows with each call of the app to the phone; `more` answers what not every phone can.
 */
export async function playShell(context: BrowserContext, address: string, more: Record<string, Answer> = {}) {
  const asked: string[] = []
  const sandbox = (url: string) => url.replace(`${backEnds}/`, address)
  const stored = new Map<string, string>()
  const store = (key: string, value: string | undefined) => {
    if (value === undefined) stored.delete(key)
    else stored.set(key, value)
  }
  /** `failure`: with which exception each request ends before it has reached a server. */
  const network: { failure?: string } = {}
  const send = async ({ url, method, headers, data }: Options) => {
    if (network.failure) throw new PhoneError(network.failure)
    const body = typeof data === 'string' ? data : JSON.stringify(data)
    const answer = await fetch(sandbox(url), { method, headers, body })
    const text = await answer.text()
    const isJson = answer.headers.get('content-type')?.startsWith('application/json') && text
    const received = { status: answer.status, headers: Object.fromEntries(answer.headers) }
    return { ...received, data: isJson ? JSON.parse(text) : text, url }
  }
  const answers: Record<string, Answer> = {
    'App.getInfo': () => ({ name: 'Ruvo Extras', id: 'de.ruvo.extras', version: '1.0.0', build: '10000' }),
    'Device.getId': () => ({ identifier: 'a-phone' }),
    'Device.getInfo': () => ({ platform: 'android', osVersion: '14', model: 'Phone', manufacturer: 'Maker' }),
    'Filesystem.readdir': () => ({ files: [] }),
    'Network.getStatus': () => ({ connected: true, connectionType: 'wifi' }),
    'Preferences.get': ({ key }) => ({ value: stored.get(`p.${key}`) ?? null }),
    'Preferences.set': ({ key, value }) => store(`p.${key}`, value),
    'Preferences.remove': ({ key }) => store(`p.${key}`, undefined),
    'SecureStorage.internalGetItem': ({ prefixedKey }) => ({ data: stored.get(`s.${prefixedKey}`) ?? null }),
    'SecureStorage.internalSetItem': ({ prefixedKey, data }) => store(`s.${prefixedKey}`, data),
    'SecureStorage.internalRemoveItem': ({ prefixedKey }) => {
      const success = stored.delete(`s.${prefixedKey}`)
      return { success }
    },
    'CapacitorHttp.request': send,
    'com.quorvan.token_refresh.plugin.refreshToken': async (call) => {
      const isForm = call.contentType === 'application/x-www-form-urlencoded'
      const body = isForm ? String(new URLSearchParams(call.data as unknown as Record<string, string>)) : call.data
      const headers = { ...call.headers, 'Content-Type': call.contentType }
      const { status, data } = await send({ ...call, headers, data: body, url: call.serverUrl + call.path })
      return { value: { statusCode: status, isSuccess: status === 200, body: data } }
    },
    ...more,
  }

  await context.exposeFunction('askPhone', async (call: string, options: Options) => {
    asked.push(call)
    try {
      return { data: (await answers[call]?.(options)) ?? {}, success: true }
    } catch (error) {
      if (!(error instanceof PhoneError)) throw error
      return { error: { message: error.message, code: error.code }, success: false }
    }
  })
  await context.route('**/settings.js', async (route) => {
    const text = await (await route.fetch()).text()
    await route.fulfill({
      body: text.replaceAll(/"?baseUrl"?: ?(''|"")/g, `baseUrl: '${backEnds}'`),
      contentType: 'text/javascript',
    })
  })
  await context.route('**/_capacitor_http_interceptor_?*', async (route) => {
    if (network.failure) return route.abort()
    const url = sandbox(new URL(route.request().url()).searchParams.get('u')!)
    await route.fulfill({ response: await route.fetch({ url }) })
  })
  await context.addInitScript(
    ({ headers, origin }) => {
      const page = globalThis as unknown as Shell
      page.listeners = {}
      const postMessage = async (message: string) => {
        const { callbackId, pluginId, methodName, options } = JSON.parse(message)
        if (methodName === 'addListener') {
          page.listeners[options.eventName] = { callbackId, pluginId, methodName }
          return
        }
        const answer = await page.askPhone(`${pluginId}.${methodName}`, options)
        page.Capacitor.fromNative({ callbackId, pluginId, methodName, ...answer })
      }
      Object.assign(globalThis, {
        WEBVIEW_SERVER_URL: origin,
        androidBridge: { postMessage },
        CapacitorHttpAndroidInterface: { isEnabled: () => true },
        Capacitor: { isLoggingEnabled: false, Plugins: {}, PluginHeaders: headers },
      })
    },
    { headers: pluginHeaders(), origin: new URL(address).origin },
  )
  await context.addInitScript({ path: 'node_modules/@capacitor/android/capacitor/src/main/assets/native-bridge.js' })
  /** Something happens on the phone, of which the app wants to hear. */
  const tell = (page: Page, event: string, data: object) =>
    page.evaluate(
      ([event, data]) => {
        const { Capacitor, listeners } = globalThis as unknown as Shell
        Capacitor.fromNative({ ...listeners[event], success: true, save: true, data })
      },
      [event, data] as const,
    )
  return { asked, tell, network }
}
