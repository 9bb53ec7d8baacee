import { AppException } from '../errors'
import { services } from '../services'
import { Phone } from './phone'

const channel = 'com.quorvan.biometric_storage.plugin'
const name = 'VyrCredentials'

const availabilities = {
  Success: 'success',
  ErrorHwUnavailable: 'errorHwUnavailable',
  ErrorNoBiometricEnrolled: 'errorNoBiometricEnrolled',
  ErrorNoHardware: 'errorNoHardware',
  ErrorPasscodeNotSet: 'errorPasscodeNotSet',
  ErrorUnknown: 'unsupported',
  ErrorStatusUnknown: 'statusUnknown',
} as const
type BiometricAvailability = (typeof availabilities)[keyof typeof availabilities]

const codes = {
  'AuthError:UserCanceled': 'userCanceled',
  'AuthError:Canceled': 'canceled',
  'AuthError:Timeout': 'timeout',
} as const

export class BiometricAuthException extends AppException {
  readonly code: (typeof codes)[keyof typeof codes] | 'unknown'
  constructor(code: BiometricAuthException['code'], message = 'Unknown error', cause?: unknown) {
    super(message, { cause })
    this.code = code
  }
}

/** What the phone's dialog says. */
export interface BiometricPrompt {
  title: string
  description?: string | null
  negativeButton: string
}

const options = {
  androidAuthenticationValidityDurationSeconds: 3,
  darwinTouchIDAuthenticationAllowableReuseDurationSeconds: 3,
  authenticationRequired: true,
  androidBiometricOnly: false,
  darwinBiometricOnly: false,
}

/** The member's saved log-in, under a key that the phone gives out only after a face or a finger. */
export class BiometricStorage {
  static readonly standard = () => new BiometricStorage(services.get(Phone))

  readonly #phone: Pick<Phone, 'invoke'>
  constructor(phone: Pick<Phone, 'invoke'>) {
    this.#phone = phone
  }

  async canAuthenticate(): Promise<BiometricAvailability> {
    const answer = await this.#phone.invoke<keyof typeof availabilities>(channel, 'canAuthenticate')
    if (answer && Object.hasOwn(availabilities, answer)) return availabilities[answer]
    throw new Error(`Invalid response from native platform. {${answer}}`)
  }

  /** Before each of the calls below. */
  async init() {
    await this.#phone.invoke(channel, 'init', { name, options, forceInit: false })
  }

  read = (prompt: BiometricPrompt) => this.#ask<string>('read', prompt)
  write = (content: string, prompt: BiometricPrompt) => this.#ask<void>('write', prompt, { content })
  delete = () => this.#ask<boolean>('delete', { title: 'Authenticate to unlock data', negativeButton: 'Cancel' })

  async #ask<T>(method: string, { title, description = null, negativeButton }: BiometricPrompt, more?: object) {
    const androidPromptInfo = { title, subtitle: null, description, negativeButton, confirmationRequired: true }
    try {
      return await this.#phone.invoke<T>(channel, method, { name, ...more, androidPromptInfo })
    } catch (error) {
      const { code, message } = error as { code?: unknown; message?: string }
      if (typeof code !== 'string' || !code.startsWith('AuthError:')) throw error
      throw new BiometricAuthException(codes[code as keyof typeof codes] ?? 'unknown', message || undefined, error)
    }
  }
}
