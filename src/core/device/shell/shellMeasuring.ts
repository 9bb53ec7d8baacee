import { registerPlugin } from '@capacitor/core'
import type { FirebaseAnalyticsPlugin } from '@capacitor-firebase/analytics'
import type { FirebaseCrashlyticsPlugin } from '@capacitor-firebase/crashlytics'
import type { FirebasePerformancePlugin } from '@capacitor-firebase/performance'
import type { Measuring } from '../measuring'

// By name: what the packages export would bring their browser form along, which we don't use.
const analytics = registerPlugin<FirebaseAnalyticsPlugin>('FirebaseAnalytics')
const crashes = registerPlugin<FirebaseCrashlyticsPlugin>('FirebaseCrashlytics')
const performance = registerPlugin<FirebasePerformancePlugin>('FirebasePerformance')
const services = { analytics, crashes, performance }

export const shellMeasuring: Measuring = {
  setEnabled: (what, enabled) => services[what].setEnabled({ enabled }),
  setUserId: (what, id) =>
    what === 'analytics' ? analytics.setUserId({ userId: id }) : crashes.setUserId({ userId: id ?? '' }),
  setUserProperty: (key, value) => analytics.setUserProperty({ key, value }),
  logEvent: (name, params) => analytics.logEvent({ name, params }),
  recordTrace: ({ name, startTime, duration, attributes }) =>
    performance.record({ traceName: name, startTime, duration, options: { attributes } }),
  recordError: ({ message, stack = '', details }) =>
    crashes.recordException({
      message,
      keysAndValues: Object.entries(details).map(([key, value]) => ({ key, value, type: 'string' })),
      stacktrace: stack.split('\n').flatMap(stackFrame),
    }),
}

/** "at show (https://localhost/assets/a.js:12:7)", or "show@https://…" in the other engine. */
function stackFrame(line: string) {
  const [, functionName = '', fileName, lineNumber] =
    /^(?:\s*at )?(.*?)[ @(]*(\w+:\/\/[^)]+?):(\d+):\d+\)?$/.exec(line) ?? []
  return fileName ? [{ functionName: functionName || '(anonymous)', fileName, lineNumber: Number(lineNumber) }] : []
}
