import type { ErrorReport } from '../../core/device/measuring'
import { AppException } from '../../core/errors'

/** An error of the app that wraps another: that one is reported, with what the app knows of it. */
export function errorReport(error: unknown): ErrorReport {
  const details = error instanceof AppException ? error.details : {}
  const cause = error instanceof AppException ? (error.cause ?? error) : error
  return {
    message: String(cause),
    stack: (cause instanceof Error ? cause : (error as Error | undefined))?.stack,
    details: Object.fromEntries(Object.entries(details).map(([name, value]) => [name, String(value)])),
  }
}
