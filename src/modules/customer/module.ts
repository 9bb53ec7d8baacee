import { type Module, page, sheetPage } from '../../core/module'
import { link, type Target } from '../../core/navigation/link'
import { services } from '../../core/services'
import { Customer, CustomerAvatar } from './customer'
import { CustomerBackend } from './customerBackend'
import { CustomerService } from './customerService'
import {
  customerAddressChange,
  customerAddressChoose,
  customerAttributeDateChange,
  customerAttributeDateTimeChange,
  customerAttributeDecimalChange,
  customerAttributeFlagChange,
  customerAttributeIntegerChange,
  customerAttributeListChange,
  customerAttributes,
  customerAttributeTextChange,
  customerBirthDateChange,
  customerCityChange,
  customerEmailChange,
  customerGenderChange,
  customerNamesChange,
  customerPasswordChange,
  customerPhoneChange,
  customerProfile,
  customerProfileCompletion,
  customerRecognitionSchemaTier,
  customerSecurityQuestionChange,
  customerSecurityQuestions,
  customerTitleChange,
} from './routes'
import { VyrCustomerRecognitionSchemaTierDatabaseModel } from './tiers/tiers'

/** Each takes the code of the attribute, whose type says the rest. */
const attributeChanges = [
  customerAttributeDateChange,
  customerAttributeDateTimeChange,
  customerAttributeDecimalChange,
  customerAttributeFlagChange,
  customerAttributeIntegerChange,
  customerAttributeListChange,
  customerAttributeTextChange,
]

const screens = () => import('./screens')

export const customerModule: Module = {
  name: 'customer',
  services(services) {
    services.lazy(CustomerBackend, () => new CustomerBackend())
    services.lazy(CustomerService, () => new CustomerService())
  },
  models: [Customer, CustomerAvatar, VyrCustomerRecognitionSchemaTierDatabaseModel],
  pages: [
    page(customerProfile, async () => (await import('./CustomerProfileScreen')).CustomerProfileScreen),
    page(customerProfileCompletion, async () => (await import('./ProfileCompletionScreen')).ProfileCompletionScreen),
    page(customerAttributes, async () => (await screens()).CustomerAttributesScreen),
    page(customerSecurityQuestions, async () => (await screens()).SecurityQuestionsScreen),
    page(customerRecognitionSchemaTier, async () => (await screens()).RecognitionSchemaTierScreen),
  ],
  sheets: [
    sheetPage(customerAddressChoose, async () => (await screens()).addressChooseSheet),
    sheetPage(customerAddressChange, async () => (await screens()).customerAddressChangeSheet),
    sheetPage(customerBirthDateChange, async () => (await screens()).customerBirthDateChangeSheet),
    sheetPage(customerCityChange, async () => (await screens()).customerCityChangeSheet),
    sheetPage(customerEmailChange, async () => (await screens()).customerEmailChangeSheet),
    sheetPage(customerGenderChange, async () => (await screens()).customerGenderChangeSheet),
    sheetPage(customerNamesChange, async () => (await import('./changes/changeSheets')).customerNamesChangeSheet),
    sheetPage(customerPasswordChange, async () => (await import('./changes/changeSheets')).customerPasswordChangeSheet),
    sheetPage(customerPhoneChange, async () => (await screens()).customerPhoneChangeSheet),
    sheetPage(customerSecurityQuestionChange, async () => (await screens()).customerSecurityQuestionChangeSheet),
    sheetPage(customerTitleChange, async () => (await screens()).customerTitleChangeSheet),
    ...attributeChanges.map((sheet) => sheetPage(sheet, async () => (await screens()).attributeChangeSheet)),
  ],
  links: [link({ path: '/member-profile', opens: customerProfile })],
  pendingActions: [
    {
      key: 'MediaPickerActionKey',
      async resume() {
        const { MediaPickerService } = await import('../../core/ui/pickers/mediaPicker')
        const photo = await services.get(MediaPickerService).restorePendingPick('customer_avatar')
        return photo && { opens: customerProfile as Target['opens'], args: { photo } }
      },
    },
  ],
}
