import {
  ApiException,
  apiErrors,
  BadResponseException,
  type ErrorAnswer,
  ServiceUnavailableException,
  UnauthorizedException,
} from '../errors'
import type { Call } from './apiClient'
import type { Answer } from './exchange'
import { discreetPath } from './path'

const decoder = new TextDecoder()

/** An answer without a type passes. */
export const isJson = (headers: Headers) =>
  (headers.get('content-type') ?? 'application/json').includes('application/json')

export const parseJson = (body: Uint8Array): unknown => (body.length ? JSON.parse(decoder.decode(body)) : null)

// These ask the member for something; a new session wouldn't help.
const questions = new Set<string | undefined>(['OTP_REQUIRED', 'OTP_INVALID', 'RECAPTCHA_TOKEN_REQUIRED'])
const endings = new Set<string | undefined>([undefined, 'UNAUTHORIZED', 'TOKEN_EXPIRED'])

/** What an answer with an error status means to the app. `isRenewed`: the session can't be what was wrong. */
export function mapApiError(
  { status, headers, body }: Answer,
  { path, method = 'GET', member }: Call,
  { isRenewed = false } = {},
) {
  const answer = isJson(headers) ? readError(body) : null
  const details = { path: discreetPath(path), method, status, requestToken: answer?.requestToken }
  const Kind = answer && apiErrors.get(answer.error)
  // Outside a session a 401 names its own reason, such as a wrong password.
  if (status === 401 && member && !questions.has(answer?.error) && !(isRenewed && !endings.has(answer?.error)))
    return new UnauthorizedException('Not authorized', { details })
  if (status === 503) return new ServiceUnavailableException('Service unavailable', { details })
  if (!answer) return new BadResponseException(`Status ${status}`, { details })
  const text = typeof answer.message === 'string' ? answer.message : null
  return new (Kind ?? ApiException)(answer.error, text, { details }, answer)
}

function readError(body: Uint8Array): (ErrorAnswer & { error: string }) | null {
  try {
    const answer = parseJson(body) as ErrorAnswer | null
    return typeof answer?.error === 'string' ? (answer as ErrorAnswer & { error: string }) : null
  } catch {
    return null
  }
}
