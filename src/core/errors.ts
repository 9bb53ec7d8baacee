/** The base of all errors that the app knows. Only `reportable` ones reach crash reporting. */
export class AppException extends Error {
  readonly details: Readonly<Record<string, unknown>>
  readonly reportable: boolean

  constructor(
    message: string,
    options: { cause?: unknown; details?: Record<string, unknown>; reportable?: boolean } = {},
  ) {
    super(message, { cause: options.cause })
    this.details = options.details ?? {}
    this.reportable = options.reportable ?? false
  }
}

/** What a screen should show isn't there. */
export class NoDataError extends AppException {
  /** `told`: why, for the member, where that is as it should be and a new try changes nothing. */
  constructor(
    message: string,
    readonly told?: string,
  ) {
    super(message)
  }
}

/** Its message is written for the member. */
export class ToldException extends AppException {}

/**
 * It may have been done, and the button would do it again: `VyrScreenModel.act` leads away from there before the member
 * reads the message.
 */
export class UnclearOutcomeException extends ToldException {}

/** The fetch was ended because its data are no longer wanted, as at a log-out. */
export class NetworkBoundResourceCancelled extends AppException {
  constructor(readonly resource: string) {
    super(`Network bound resource fetch for ${resource} cancelled`)
  }
}

export class NetworkException extends AppException {}
export class NetworkTimeoutException extends NetworkException {}
export class NoConnectionException extends NetworkException {}
export class BadCertificateException extends NetworkException {}
export class RequestCancelledException extends NetworkException {}
export class UnknownNetworkException extends NetworkException {}
/** An answer that can't be used: a status that says so, or another kind of content. */
export class BadResponseException extends NetworkException {
  get status() {
    return this.details.status as number | undefined
  }
}
/** The back end has said no, so nothing was done. After any other failure it may have been done all the same. */
export function isRefusal(error: unknown) {
  // Also where nobody was asked, as the session had ended before.
  if (error instanceof UnauthorizedException) return true
  const { status = 0 } = error instanceof BadResponseException ? error : {}
  return status >= 400 && status < 500 && status !== 408
}

export class UnauthorizedException extends BadResponseException {}
export class ServiceUnavailableException extends BadResponseException {}

type Options = ConstructorParameters<typeof AppException>[1]
/** What a back end says when it refuses. */
export type ErrorAnswer = Readonly<Record<string, unknown>>

/** An answer in which the back end names what is wrong. */
export class ApiException extends BadResponseException {
  readonly code: string
  readonly text: string | null

  constructor(code: string, text: string | null, options?: Options, _answer: ErrorAnswer = {}) {
    super(text ?? code, { reportable: true, ...options, details: { ...options?.details, code } })
    this.code = code
    this.text = text
  }
}

export class ApiNotFoundException extends ApiException {
  constructor(code: string, text: string | null, options?: Options) {
    super(code, text, { ...options, reportable: false })
  }
}
class CmsNotFoundException extends ApiNotFoundException {}

interface ApiViolation {
  code: string
  message: string | null
  /** The field that is wrong. */
  path: string | null
}

export class ApiValidationException extends ApiException {
  readonly violations: readonly ApiViolation[]

  constructor(code: string, text: string | null, options?: Options, answer: ErrorAnswer = {}) {
    const all = (Array.isArray(answer.violations) ? answer.violations : []).map((one) => ({
      code: textOf(one?.code),
      message: textOf(one?.message),
      path: textOf(one?.path),
    }))
    const lines = all.map(({ path, message }) => (path && message ? `${path} ${message}` : message))
    super(code, [text, ...lines].filter(Boolean).join('\n') || null, options)
    this.violations = all.filter((one): one is ApiViolation => !!one.code)
  }
}

const textOf = (value: unknown) => (typeof value === 'string' ? value : null)

/** The kind of error for each code that has one; a feature adds the codes that it tells apart. */
export const apiErrors = new Map<string, typeof ApiException>([
  ['NOT_FOUND', ApiNotFoundException],
  ['Specified item does not exist!', CmsNotFoundException],
  ['VALIDATION_ERROR', ApiValidationException],
])
