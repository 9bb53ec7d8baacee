// Loaded together when the first of them opens: with poor reception, the way on needs no more files.

export { customerAddressChangeSheet } from './addressChangeSheet'
export { addressChooseSheet } from './addressChooseSheet'
export { attributeChangeSheet } from './attributeChangeSheet'
export { CustomerAttributesScreen } from './CustomerAttributesScreen'
export { customerBirthDateChangeSheet } from './changeSheets'
export { customerCityChangeSheet } from './cityChangeSheet'
export { customerEmailChangeSheet } from './emailChangeSheet'
export { customerGenderChangeSheet, customerTitleChangeSheet } from './entryChangeSheets'
export { customerPhoneChangeSheet } from './phoneChangeSheet'
export { RecognitionSchemaTierScreen } from './RecognitionSchemaTierScreen'
export { SecurityQuestionsScreen } from './SecurityQuestionsScreen'
export { customerSecurityQuestionChangeSheet } from './securityQuestionChangeSheet'
