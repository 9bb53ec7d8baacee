import { FirebaseSettings } from '../../configuration'
import { services } from '../../services'
import type { Measured, Measuring } from '../measuring'

const enabled = new Set<Measured>()
const users: { [what in Measured]?: string | null } = {}
const properties: Record<string, string> = {}
const started = new Map<string, number>()
let waiting: { what: Measured; user: string | null; properties?: object }[] = []
let timer: ReturnType<typeof setTimeout> | undefined

/** What a browser reports goes to one address, all of a second together. */
export const browserMeasuring: Measuring = {
  setEnabled: async (what, on) => {
    if (on) enabled.add(what)
    else {
      enabled.delete(what)
      waiting = waiting.filter((one) => one.what !== what)
    }
  },
  setUserId: async (what, id) => {
    users[what] = id
  },
  setUserProperty: async (name, value) => {
    properties[name] = value
  },
  logEvent: async (name, parameters) => report('analytics', { name, parameters, properties: { ...properties } }),
  startTrace: async (name) => void started.set(name, Date.now()),
  stopTrace: async (name, attributes) => {
    const startTime = started.get(name)
    if (startTime) report('performance', { name, startTime, duration: Date.now() - startTime, attributes })
    started.delete(name)
  },
  recordTrace: async (trace) => report('performance', trace),
  recordError: async (error) => report('crashes', error),
}

function report(what: Measured, content: object) {
  if (!enabled.has(what)) return
  waiting.push({ what, user: users[what] ?? null, ...content })
  timer ??= setTimeout(send, 1000)
}

function send() {
  clearTimeout(timer)
  timer = undefined
  if (!waiting.length) return
  const { webAddress } = services.get(FirebaseSettings)
  const body = JSON.stringify(waiting)
  if (webAddress) fetch(`${webAddress}/reports`, { method: 'POST', body, keepalive: true }).catch(() => undefined)
  waiting = []
}
addEventListener('pagehide', send)
