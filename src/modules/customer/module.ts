import { MediaPickerService } from '../../core/device/mediaPicker'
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
import { VyrCustomerRecognitionSchemaTierDatabaseModel } from './tiers'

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
    page(customerAttributes, async () => (await import('./CustomerAttributesScreen')).CustomerAttributesScreen),
    page(customerSecurityQuestions, async () => (await import('./SecurityQuestionsScreen')).SecurityQuestionsScreen),
    page(
      customerRecognitionSchemaTier,
      async () => (await import('./RecognitionSchemaTierScreen')).RecognitionSchemaTierScreen,
    ),
  ],
  sheets: [
    sheetPage(customerAddressChoose, async () => (await import('./addressChooseSheet')).addressChooseSheet),
    sheetPage(customerAddressChange, async () => (await import('./addressChangeSheet')).customerAddressChangeSheet),
    sheetPage(customerBirthDateChange, async () => (await import('./changeSheets')).customerBirthDateChangeSheet),
    sheetPage(customerCityChange, async () => (await import('./cityChangeSheet')).customerCityChangeSheet),
    sheetPage(customerEmailChange, async () => (await import('./emailChangeSheet')).customerEmailChangeSheet),
    sheetPage(customerGenderChange, async () => (await import('./entryChangeSheets')).customerGenderChangeSheet),
    sheetPage(customerNamesChange, async () => (await import('./changeSheets')).customerNamesChangeSheet),
    sheetPage(customerPasswordChange, async () => (await import('./changeSheets')).customerPasswordChangeSheet),
    sheetPage(customerPhoneChange, async () => (await import('./phoneChangeSheet')).customerPhoneChangeSheet),
    sheetPage(
      customerSecurityQuestionChange,
      async () => (await import('./securityQuestionChangeSheet')).customerSecurityQuestionChangeSheet,
    ),
    sheetPage(customerTitleChange, async () => (await import('./entryChangeSheets')).customerTitleChangeSheet),
    ...attributeChanges.map((sheet) =>
      sheetPage(sheet, async () => (await import('./attributeChangeSheet')).attributeChangeSheet),
    ),
  ],
  links: [link({ path: '/member-profile', opens: customerProfile })],
  pendingActions: [
    {
      key: 'MediaPickerActionKey',
      async resume() {
        const photo = await services.get(MediaPickerService).restorePendingPick('customer_avatar')
        return photo && { opens: customerProfile as Target['opens'], args: { photo } }
      },
    },
  ],
}
