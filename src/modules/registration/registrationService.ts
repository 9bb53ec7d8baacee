import { AnalyticsService } from '../../core/analytics'
import { isoDate } from '../../core/format/dates'
import { ApiClient, type Client } from '../../core/network/apiClient'
import { isPlatformSince, MembersBackEnd } from '../../core/network/endpoints'
import { services } from '../../core/services'
import { locale } from '../../core/translations/texts'
import { runWithOtp } from '../authorization/oneTimeCode'
import type { RegistrationFormData, RegistrationValues } from './registrationFormData'

export interface Enrollment {
  method: 'full' | 'quick' | 'social'
  path: string
  body: object
}

/** Makes members of newcomers. */
export class RegistrationService {
  protected readonly client: Client = 'platform'

  /** False: a one-time code was demanded, and the newcomer didn't give it. */
  async register(formData: RegistrationFormData) {
    const { method, path, body } = this.enrollment(formData)
    const { mobilePhone, socialChannel } = formData.values
    const done = await runWithOtp(
      () => this.post(path, given(body)),
      async () => mobilePhone ?? null,
      { channel: 'S', title: 'registration.otp.title', actionLabel: 'registration.otp.action' },
    )
    if (done) services.find(AnalyticsService)?.logRegistration(method, socialChannel)
    return done
  }

  protected enrollment({ values, quick }: RegistrationFormData): Enrollment {
    const { token, socialChannel, clientIdParameterCode, password, ...common } = values
    if (token && socialChannel) {
      const body = { ...wholeBody(common), token, socialChannel, clientIdParameterCode }
      return { method: 'social', path: '/social-enrollment', body }
    }
    if (quick) return { method: 'quick', path: '/quick-enrollment', body: { ...shortBody(values), password } }
    return { method: 'full', path: '/enrollment', body: { ...wholeBody(values), password } }
  }

  protected post(path: string, body: object) {
    return services.get(ApiClient).request({ client: this.client, method: 'POST', path, body })
  }
}

/** Fields that were left empty aren't sent. */
const given = (body: object) =>
  JSON.parse(JSON.stringify(body, (_, value) => (value === '' || value === null ? undefined : value)))

/** Programmes of this version let members choose whether others see their name. */
export const publicName = () => (isPlatformSince('5.12.0') ? { publicName: false } : {})

function answersIn({ securityQuestions = [] }: RegistrationValues) {
  const answers = securityQuestions.flatMap(({ question, answer }) =>
    question && answer ? [{ questionId: question.questionId, answer }] : [],
  )
  return answers.length ? answers : undefined
}

/** As its back end takes it. */
export const numberIn = ({ mobilePhone }: RegistrationValues) =>
  mobilePhone && services.get(MembersBackEnd).phoneNumber(mobilePhone)

const shortBody = (values: RegistrationValues) => ({
  firstName: values.firstName,
  lastName: values.lastName,
  // Midnight here is still the day before there.
  birthDate: values.birthDate && `${isoDate(values.birthDate)}T00:00:00.000Z`,
  login: values.username,
  identifierNo: values.identifier,
  identifierSecretNo: values.identifierSecretNo,
  address: { email: values.email, mobile: numberIn(values) } as object,
  termsAndConditions: values.termsAndConditions,
  noIdentifier: !values.identifier,
  authAnswers: answersIn(values),
})

const wholeBody = (values: RegistrationValues) => ({
  ...shortBody(values),
  title: values.title?.code,
  gender: values.gender?.code,
  address: {
    email: values.email,
    mobile: numberIn(values),
    additionalInfo: values.city?.value,
    street: values.addressStreet,
    house: values.addressHouse,
    apartmentNumber: values.addressApartmentNumber,
    postalCode: values.addressPostalCode,
    city: values.addressCity,
    country: values.addressCountry?.code,
    region: values.addressRegion?.code,
  },
  permissions: {
    push: values.communicationPush,
    sms: values.communicationSms,
    email: values.communicationEmail,
    phone: values.communicationPhone,
    post: values.communicationPost,
    info: values.information,
    segmentation: values.profiling,
    adverts: values.marketing,
    facebook: false,
    removeAvatar: false,
    fbMessenger: false,
    ...publicName(),
  },
  promotionCode: values.promotionCode,
  invitationToken: values.invitationToken,
  promoterIdentifierNo: values.promoterIdentifierNo,
  language: locale(),
})

export const registration = new RegistrationService()
