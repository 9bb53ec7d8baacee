import { isLogged, logger } from '../device/logger'
import type { Answer, SentRequest } from './exchange'

const log = logger('NetworkLoggerInterceptor')

/** How they are written comes with the first line: members' phones log none. */
const write = (level: 'fine' | 'warning', text: (texts: typeof import('./requestTexts')) => string) => {
  if (!isLogged(level)) return
  import('./requestTexts').then(
    (texts) => log[level](text(texts)),
    () => undefined,
  )
}

export const logRequest = (request: SentRequest) => write('fine', ({ curlLine }) => curlLine(request))

export const logAnswer = (request: SentRequest, answer: Answer, isGood: boolean) =>
  write(
    isGood ? 'fine' : 'warning',
    ({ curlLine, answerText }) =>
      curlLine(request) + answerText(answer, isGood ? '' : '\nType: Bad response\nError: -'),
  )

export const logFailure = (request: SentRequest, { name, message }: Error) =>
  write(
    'warning',
    ({ curlLine }) => `${curlLine(request)}\n\nStatus: -\nHeaders: -\nType: ${name}\nError: ${message}\nBody: `,
  )
