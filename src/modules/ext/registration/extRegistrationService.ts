import { isoDate } from '../../../core/format/dates'
import { services } from '../../../core/services'
import { OtpService } from '../../../core/session'
import { locale } from '../../../core/translations/texts'
import type { RegistrationFormData } from '../../registration/registrationFormData'
import { type Enrollment, numberIn, publicName, RegistrationService } from '../../registration/registrationService'

/** The brand's newcomers prove their phone number first, and register at the partner gateway. */
class ExtRegistrationService extends RegistrationService {
  protected override readonly client = 'gateway'

  /** Begins anew: codes of an earlier number no longer count. */
  async sendOtp(formData: RegistrationFormData) {
    services.get(OtpService).clearPresignupId()
    await this.resendOtp(formData)
  }

  async resendOtp(formData: RegistrationFormData) {
    await this.post('/iamKey/otp-generation', { mobilenumber: numberIn(formData.values) })
  }

  async verifyOtp(code: string, formData: RegistrationFormData) {
    const codes = services.get(OtpService)
    codes.token = code
    try {
      await this.post('/iamKey/otp-verification', { mobileNumber: numberIn(formData.values) })
      codes.session = null
    } finally {
      codes.token = null
    }
  }

  resetOtp() {
    const codes = services.get(OtpService)
    codes.clearPresignupId()
    codes.token = null
    codes.session = null
  }

  protected override enrollment(formData: RegistrationFormData): Enrollment {
    const { values } = formData
    if (values.token && values.socialChannel) return super.enrollment(formData)
    const body = {
      firstName: values.firstName,
      lastName: values.lastName,
      birthDate: values.birthDate && isoDate(values.birthDate),
      password: values.password,
      address: { email: values.email, mobile: numberIn(values) },
      permissions: {
        push: values.communicationPush,
        sms: values.communicationSms,
        email: values.communicationEmail,
        phone: false,
        info: false,
        adverts: false,
        segmentation: true,
        post: false,
        facebook: false,
        removeAvatar: false,
        fbMessenger: false,
        ...publicName(),
      },
      termsAndConditions: values.termsAndConditions,
      noIdentifier: false,
      promotionCode: values.promotionCode,
      invitationToken: values.invitationToken,
      promoterIdentifierNo: values.promoterIdentifierNo,
      language: locale(),
      customerAttributes: [{ code: 'IDENTITY_PROVIDER', value: 'Cognito' }],
    }
    return { method: 'full', path: '/iamKey/enrollment', body }
  }
}

export const registration = new ExtRegistrationService()
