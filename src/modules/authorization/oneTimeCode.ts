import { logger } from '../../core/device/logger'
import { ApiException, apiErrors, type ErrorAnswer } from '../../core/errors'
import { NavigationService } from '../../core/navigation/navigationService'
import { route } from '../../core/navigation/route'
import { services } from '../../core/services'
import type { TextKey } from '../../core/translations/texts'

type Details = ConstructorParameters<typeof ApiException>[2]

/** The back end asks for a one-time code, or refuses the one that it got. */
export class OtpError extends ApiException {
  /** S: a text message, M: a mail. */
  readonly channel: string | null
  readonly recipient: string | null
  /** What the gateway calls its question. */
  readonly session: string | null

  constructor(code: string, text: string | null, details?: Details, answer: ErrorAnswer = {}) {
    super(code, text, details)
    const { channel, recipient } = (answer.otp ?? {}) as Record<string, unknown>
    this.channel = textOf(channel)
    this.recipient = textOf(answer.phone_number) ?? textOf(recipient)
    this.session = textOf(answer.Session)
  }
}
export class OtpRequiredError extends OtpError {}
export class OtpInvalidError extends OtpError {}

const textOf = (value: unknown) => (typeof value === 'string' && value ? value : null)

apiErrors.set('OTP_REQUIRED', OtpRequiredError)
apiErrors.set('OTP_INVALID', OtpInvalidError)

export interface OtpArguments {
  /** The refused call once more, with the code, or without one to have another sent. */
  action: () => Promise<unknown>
  error: OtpError
  channel?: string | null
  recipient?: string | null
  title?: TextKey
  actionLabel?: TextKey
}

/** Answers whether the call was accepted in the end. */
export const otp = route<OtpArguments, boolean>('otp')

const log = logger('OtpService')

/** Asks the member for the code; done when the screen is gone. Whether the call was accepted. */
export async function handleOtp(args: OtpArguments) {
  try {
    return (await services.get(NavigationService).pushForResult(otp, args)) === true
  } catch (error) {
    log.severe('Handling OTP failed', error)
    return false
  }
}

/** Runs a call that may demand a one-time code. False: it was demanded, and the member didn't give it. */
export async function runWithOtp(
  call: () => Promise<unknown>,
  recipient = async (): Promise<string | null> => null,
  told: Pick<OtpArguments, 'channel' | 'title' | 'actionLabel'> = {},
) {
  try {
    await call()
    return true
  } catch (error) {
    if (!(error instanceof OtpError)) throw error
    return handleOtp({ action: call, error, recipient: await recipient(), ...told })
  }
}
