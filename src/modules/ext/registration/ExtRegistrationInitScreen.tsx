import { NavigationService } from '../../../core/navigation/navigationService'
import { ToldException } from '../../../core/network/errors'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { FormValidators } from '../../../core/ui/fields/formValidators'
import { defineScreen } from '../../../core/ui/screens/screen'
import { VyrScreenModel } from '../../../core/ui/screens/screenModel'
import { BiometricsService } from '../../authorization/biometrics'
import type { RegistrationFormData } from '../../registration/registrationFormData'
import { type RegistrationArgs, registrationSteps } from '../../registration/routes'

/** What the programme asks of the fields has to be known before the first one shows. */
class ExtRegistrationInitScreenModel extends VyrScreenModel {
  readonly #args: RegistrationArgs

  constructor(args: RegistrationArgs) {
    super()
    this.#args = args
  }

  override async load() {
    try {
      const formData = await formDataFor(this.#args)
      // Else it would take the place of another page.
      if (!this.isDisposed) await services.get(NavigationService).replaceNamed(registrationSteps, { formData })
    } catch (cause) {
      throw new ToldException(t('ext.registration.init.error'), { cause })
    }
  }
}

async function formDataFor({ socialSignUp, ...given }: RegistrationArgs): Promise<RegistrationFormData> {
  const validators = services.get(FormValidators)
  const values: RegistrationFormData['values'] = {
    ...socialSignUp,
    promoterIdentifierNo: given.promoterIdentifierNo,
    promotionCode: given.promotionCode,
    invitationToken: given.invitationToken,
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
  }
  return {
    values,
    validators: {
      email: await validators.email(),
      mobilePhone: await validators.phone(),
      firstName: validators.required(),
      lastName: validators.required(),
      password: await validators.password(),
      confirmPassword: validators.matches(() => values.password),
      birthDate: await validators.minimumAge({ optional: true }),
      termsAndConditions: validators.mustAgree(),
      privacyPolicy: validators.mustAgree(),
    },
    steps: socialSignUp ? ['IDENTITY_SOCIAL', 'CONSENTS'] : ['IDENTITY', 'OTP_VERIFY', 'CREDENTIALS', 'CONSENTS'],
    quick: false,
  }
}

export const ExtRegistrationInitScreen = defineScreen({
  model: (args: RegistrationArgs | void) => new ExtRegistrationInitScreenModel(args ?? {}),
  title: 'registration.title',
  public: true,
  kind: 'form',
  body: () => null,
})
