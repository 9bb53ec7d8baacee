import { route, sheet } from '../../core/navigation/route'
import type { Address } from './customer'

/** `photo`: the member was about to make it his picture when the system ended the app. */
export const customerProfile = route<{ photo: File } | void>('customerProfile')
export const customerProfileCompletion = route('customerProfileCompletion')
export const customerAttributes = route('customerAttributes')
export const customerRecognitionSchemaTier = route('customerRecognitionSchemaTier')
export const customerSecurityQuestions = route('customerSecurityQuestions')

const form = { draggable: false }
export const customerBirthDateChange = sheet<{ pickerMode: 'inline' | 'sheet' } | void>('customerBirthDateChange', form)
export const customerCityChange = sheet('customerCityChange', form)
export const customerEmailChange = sheet('customerEmailChange', form)
export const customerNamesChange = sheet('customerNamesChange', form)
export const customerAddressChange = sheet('customerAddressChange', form)
/** For one use, such as an order: answers the address, and leaves the member's own as it is. */
export const customerAddressChoose = sheet<{ withNames: boolean; address?: Address }, Address>(
  'customerAddressChoose',
  form,
)
export const customerPasswordChange = sheet('customerPasswordChange', form)
export const customerPhoneChange = sheet('customerPhoneChange', form)
export const customerTitleChange = sheet('customerTitleChange', form)
export const customerGenderChange = sheet('customerGenderChange', form)
export const customerSecurityQuestionChange = sheet<{ editing: boolean; questionId?: number }>(
  'customerSecurityQuestionChange',
)

/** Each takes the code of the attribute that it changes. */
export const customerAttributeDateChange = sheet<{ code: string }>('customerAttributeDateChange', form)
export const customerAttributeDateTimeChange = sheet<{ code: string }>('customerAttributeDateTimeChange', form)
export const customerAttributeDecimalChange = sheet<{ code: string }>('customerAttributeDecimalChange', form)
export const customerAttributeFlagChange = sheet<{ code: string }>('customerAttributeFlagChange', form)
export const customerAttributeIntegerChange = sheet<{ code: string }>('customerAttributeIntegerChange', form)
export const customerAttributeListChange = sheet<{ code: string }>('customerAttributeListChange', form)
export const customerAttributeTextChange = sheet<{ code: string }>('customerAttributeTextChange', form)
