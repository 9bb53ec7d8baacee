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

export class NetworkException extends AppException {}
export class NetworkTimeoutException extends NetworkException {}
export class NoConnectionException extends NetworkException {}
export class RequestCancelledException extends NetworkException {}
/** An answer that can't be used: a status that says so, or another kind of content. */
export class BadResponseException extends NetworkException {
  get status() {
    return this.details.status as number | undefined
  }
}
export class UnauthorizedException extends BadResponseException {}
export class ServiceUnavailableException extends BadResponseException {}

/** An answer in which the back end names what is wrong. */
export class ApiException extends BadResponseException {
  readonly code: string
  readonly text: string | null

  constructor(code: string, text: string | null, options: ConstructorParameters<typeof AppException>[1]) {
    super(text ?? code, { reportable: true, ...options, details: { ...options?.details, code } })
    this.code = code
    this.text = text
  }
}
export class ApiNotFoundException extends ApiException {}
