import { AnalyticsService } from '../analytics'
import { services } from '../services'

type LogLevel = 'fine' | 'info' | 'warning' | 'severe' | 'off'
export interface LogRecord {
  level: LogLevel
  logger: string
  text: string
  error?: unknown
}
export type AppLogger = ReturnType<typeof logger>

const levels: readonly LogLevel[] = ['fine', 'info', 'warning', 'severe', 'off']
const outputs = new Set<(record: LogRecord) => void>()
let lowest: LogLevel = 'off'

export const setLogLevel = (level: LogLevel) => {
  lowest = level
}

/** For texts that cost something to make. */
export const isLogged = (level: LogLevel) => levels.indexOf(level) >= levels.indexOf(lowest)

export const addLogOutput = (output: (record: LogRecord) => void) => {
  outputs.add(output)
  return () => void outputs.delete(output)
}

/** Class names are shortened in the build, so a logger's name is written as a text. */
export function logger(name: string) {
  const write = (level: LogLevel, text: string, error?: unknown) => {
    if (!isLogged(level)) return
    for (const output of outputs) output({ level, logger: `Vyr.${name}`, text, error })
  }
  return {
    fine: (text: string) => write('fine', text),
    info: (text: string) => write('info', text),
    warning: (text: string) => write('warning', text),
    /** An error also goes to error reporting, whatever the log's level. */
    severe: (text: string, error?: unknown, { report = true } = {}) => {
      if (error !== undefined && report) services.find(AnalyticsService)?.logError(error)
      write('severe', text, error)
    },
  }
}
