import { showErrorDialog } from '../../core/dialogs/dialogs'
import { NetworkException, ToldException } from '../../core/errors'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { type TextKey, t } from '../../core/translations/texts'
import { defineScreen } from '../../core/ui/screens/screen'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import { BiometricsService } from '../authorization/biometrics'
import type { RegistrationFormData, RegistrationValues } from './registrationFormData'
import { type RegistrationArgs, registrationSteps } from './routes'

interface Edition {
  error: TextKey
  /** The pages, and what the programme asks of the fields on them. */
  prepare: (values: RegistrationValues, args: RegistrationArgs) => Promise<RegistrationFormData>
}

/** What the programme asks of the fields has to be known before the first one shows. */
class RegistrationInitScreenModel extends VyrScreenModel {
  readonly #edition: Edition
  readonly #args: RegistrationArgs

  constructor(edition: Edition, args: RegistrationArgs) {
    super()
    this.#edition = edition
    this.#args = args
  }

  override async load() {
    try {
      const formData = await this.#edition.prepare(await startValues(this.#args), this.#args)
      if (!(await this.untilSeen())) return
      await services.get(NavigationService).replaceNamed(registrationSteps, { formData })
      showErrorDialog(formData.invitationError)
    } catch (cause) {
      // The member can do something about his network.
      throw cause instanceof NetworkException ? cause : new ToldException(t(this.#edition.error), { cause })
    }
  }
}

const startValues = async ({ socialSignUp, quick: _, ...given }: RegistrationArgs): Promise<RegistrationValues> => ({
  ...socialSignUp,
  ...given,
  ...((await services.get(BiometricsService).isAvailable()) && { useBiometrics: true }),
  termsAndConditions: false,
  privacyPolicy: false,
  marketing: false,
  profiling: false,
  information: false,
  communicationPush: false,
  communicationPhone: false,
  communicationEmail: false,
  communicationSms: false,
  communicationPost: false,
})

export const registrationInitScreen = (edition: Edition) =>
  defineScreen({
    model: (args: RegistrationArgs | void) => new RegistrationInitScreenModel(edition, args ?? {}),
    title: 'registration.title',
    public: true,
    kind: 'form',
    body: () => null,
  })
