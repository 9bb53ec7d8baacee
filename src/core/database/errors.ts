import { AppException } from '../errors'

export class DatabaseException extends AppException {
  constructor(message: string, cause?: unknown) {
    super(message, { cause, reportable: true })
  }
}

/** What is stored was written with another key. */
export class DatabaseEncryptionKeyException extends DatabaseException {}

/** Nothing was written; what was stored before stays readable. */
export class DatabaseFullException extends DatabaseException {}

export const isDiskFull = (error: unknown) => error instanceof Error && error.name === 'QuotaExceededError'

/** Passes on what is already one of ours. */
export function databaseException(error: unknown) {
  if (error instanceof DatabaseException) return error
  if (isDiskFull(error)) return new DatabaseFullException('The device has no room left for the database', error)
  return new DatabaseException(error instanceof Error ? error.message : String(error), error)
}
