interface Server {
  baseUrl: string
  pins: readonly string[]
}

/** What `settings.js` sets before the app starts. */
export interface Settings {
  edition: 'brand' | 'platform'
  platform: Server
  cms: Server & { apiKey: string }
  gateway: Server & { apiKeys: Readonly<Record<string, string>>; pathPrefixes: Readonly<Record<string, string>> }
  webSites: readonly string[]
  maps: { baseUrl: string; apiKey: string; tiles: string; attribution: string }
  appStoreLookup: { appleId: string }
  partnerCard: { linkPage: string; offersPath: string }
  googlePay: { script: string; merchantId: string }
  outside: { baseUrl: string }
}

declare global {
  var settings: Settings | undefined
}

/** It comes beside the app's own files: home as it was last shows without it. */
export async function settingsArrived() {
  const script = document.querySelector('script[src="/settings.js"]')
  if (globalThis.settings || !script) return
  await new Promise((resolve) => {
    for (const event of ['load', 'error']) script.addEventListener(event, resolve)
    // It may have failed before anybody listened.
    if (document.readyState === 'complete') resolve(undefined)
    else addEventListener('load', resolve)
  })
}

export function readSettings() {
  if (!globalThis.settings) throw new Error('settings.js is missing')
  return globalThis.settings
}
