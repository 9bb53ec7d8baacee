import { services } from '../../../core/services'
import { FormValidators } from '../../../core/ui/fields/formValidators'
import { registrationInitScreen } from '../../registration/registrationInitScreen'

export const ExtRegistrationInitScreen = registrationInitScreen({
  error: 'ext.registration.init.error',
  async prepare(values, { socialSignUp }) {
    const validators = services.get(FormValidators)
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
  },
})
