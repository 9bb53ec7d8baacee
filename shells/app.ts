import { readFileSync } from 'node:fs'
import type { Settings } from '../src/app/settings.ts'
import { buildNumber } from '../src/core/device/buildNumber.ts'

export const json = (file: string) => JSON.parse(readFileSync(file, 'utf8'))

interface Plugin {
  for: string
  /** Permissions with what members read about them, as the iOS keys are. */
  android?: Record<string, string>
  ios?: Record<string, string>
  iosRequiredReasons?: Record<string, string>
  /** Beside the permissions: settings that the plugin's makers want in the projects. */
  androidMetaData?: Record<string, string | boolean>
  /** Its id, and the library that brings it. */
  androidGradlePlugin?: Record<string, string>
  iosInfo?: Record<string, boolean | string[]>
  iosEntitlements?: Record<string, string>
}

/** What the shells need to know of the app. */
export interface App {
  id: string
  version: string
  /** The stores take no build twice: each release has a higher version, and with it a higher number. */
  build: number
  /** Of the app's own links, "scheme://open/path". */
  scheme: string
  orientation: 'portrait'
  plugins: Record<string, Plugin>
  /** What the app's own pages use, with what members read about it. */
  ownPermissions: Readonly<Record<string, string>>
  /** Libraries bring these along, and the app does nothing with them. */
  unusedPermissions: readonly string[]
  webHosts: readonly string[]
  pins: ReadonlyMap<string, readonly string[]>
}

export function readApp(settings: Settings): App {
  const { version } = json('package.json')
  return {
    ...json('src/core/device/shell/shell.json'),
    id: json('capacitor.config.json').appId,
    version,
    build: buildNumber(version),
    webHosts: settings.webSites.map((address) => new URL(address).host),
    pins: pinsByHost(settings),
  }
}

/** Of the servers that the settings pin. Two of them can be one host. */
export function pinsByHost({ platform, cms, gateway }: Pick<Settings, 'platform' | 'cms' | 'gateway'>) {
  const hosts = new Map<string, string[]>()
  for (const { baseUrl, pins } of [platform, cms, gateway]) {
    if (!pins.length) continue
    const { hostname } = new URL(baseUrl)
    hosts.set(hostname, [...new Set([...(hosts.get(hostname) ?? []), ...pins])])
  }
  return hosts
}

/** What a phone must not be given: it would talk to anybody, or to nobody. */
export function settingFaults(settings: Settings) {
  const faults: string[] = []
  const walk = (value: unknown, name: string) => {
    if (typeof value === 'object' && value) for (const [key, one] of Object.entries(value)) walk(one, `${name}.${key}`)
    else if (/\.pins\.\d+$/.test(name) && !/^[\w+/]{43}=$/.test(String(value)))
      faults.push(`${name} is no Base64 of a SHA-256 digest`)
    else if (
      (/\.baseUrl$|\.webSites\./.test(name) || /^\w+:/.test(String(value))) &&
      !/^(https:\/\/|\/|$)/.test(String(value))
    )
      faults.push(`${name} has to begin with https://`)
  }
  walk(settings, 'settings')
  return faults
}
