import { registerPlugin } from '@capacitor/core'
import type { FirebaseAnalyticsPlugin } from '@capacitor-firebase/analytics'
import type { FirebaseCrashlyticsPlugin } from '@capacitor-firebase/crashlytics'
import type { FirebasePerformancePlugin } from '@capacitor-firebase/performance'
import { inTurn } from '../../inTurn'
import type { Measuring, Trace } from '../measuring'
import { isAndroid } from './isAndroid'

// By name: what the packages export would bring their browser form along, which we don't use.
const analytics = registerPlugin<FirebaseAnalyticsPlugin>('FirebaseAnalytics')
const crashes = registerPlugin<FirebaseCrashlyticsPlugin>('FirebaseCrashlytics')
const performance = registerPlugin<FirebasePerformancePlugin>('FirebasePerformance')
const services = { analytics, crashes, performance }
const next = inTurn()

export const shellMeasuring: Measuring = {
  setEnabled: (what, enabled) => services[what].setEnabled({ enabled }),
  setUserId: (what, id) =>
    what === 'analytics' ? analytics.setUserId({ userId: id }) : crashes.setUserId({ userId: id ?? '' }),
  setUserProperty: (key, value) => analytics.setUserProperty({ key, value }),
  logEvent: (name, params) => analytics.logEvent({ name, params }),
  startTrace,
  stopTrace,
  // The phone measures only what it sees running, and one trace of a name at a time: so the true duration is a value of it.
  recordTrace: ({ name, duration, attributes }) =>
    next(async () => {
      await startTrace(name)
      await performance.putMetric({ traceName: name, metricName: 'duration', num: duration })
      await stopTrace(name, attributes)
    }),
  async recordError({ message, stack = '', details }) {
    const stacktrace = stack.split('\n').flatMap(stackFrame)
    const entries = Object.entries(details)
    // iOS keeps either the places or the details: there these go before, as lines of its log.
    if (!isAndroid() && stacktrace.length)
      for (const [key, value] of entries) await crashes.log({ message: `${key}: ${value}` })
    const keysAndValues = entries.map(([key, value]) => ({ key, value, type: 'string' as const }))
    await crashes.recordException({ message, keysAndValues, stacktrace })
  },
}

async function startTrace(traceName: string) {
  try {
    await performance.startTrace({ traceName })
  } catch {
    // The one before has never been stopped: the page was left meanwhile, or the member took his consent back.
    await performance.stopTrace({ traceName })
    await performance.startTrace({ traceName })
  }
}

async function stopTrace(traceName: string, attributes: Trace['attributes']) {
  for (const [attribute, value] of Object.entries(attributes))
    await performance.putAttribute({ traceName, attribute, value })
  await performance.stopTrace({ traceName })
}

/** "at show (https://localhost/assets/a.js:12:7)", or "show@https://…" in the other engine. */
function stackFrame(line: string) {
  const [, functionName = '', fileName, lineNumber] =
    /^(?:\s*at )?(.*?)[ @(]*(\w+:\/\/[^)]+?):(\d+):\d+\)?$/.exec(line) ?? []
  return fileName ? [{ functionName: functionName || '(anonymous)', fileName, lineNumber: Number(lineNumber) }] : []
}
