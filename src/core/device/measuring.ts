export type Measured = 'analytics' | 'performance' | 'crashes'

export interface ErrorReport {
  message: string
  stack?: string
  details: Readonly<Record<string, string>>
}

export interface Trace {
  name: string
  /** In milliseconds since 1970. */
  startTime: number
  duration: number
  attributes: Readonly<Record<string, string>>
}

/** The services outside that take what the app reports of itself; each collects only while it is switched on. */
export interface Measuring {
  setEnabled(what: Measured, enabled: boolean): Promise<void>
  /** Whose events and crashes they are; null: nobody's. */
  setUserId(what: 'analytics' | 'crashes', id: string | null): Promise<void>
  setUserProperty(name: string, value: string): Promise<void>
  logEvent(name: string, parameters: Readonly<Record<string, string | number>>): Promise<void>
  /** Measures from now until it stops. One at a time has the name. */
  startTrace(name: string): Promise<void>
  stopTrace(name: string, attributes: Trace['attributes']): Promise<void>
  /** What has been measured already. */
  recordTrace(trace: Trace): Promise<void>
  recordError(report: ErrorReport): Promise<void>
}
