// Loaded together when the first of them opens: with poor reception, the way on needs no more files.

export { attributeChangeSheet } from './attributes/attributeChangeSheet'
export { CustomerAttributesScreen } from './attributes/CustomerAttributesScreen'
export { customerAddressChangeSheet } from './changes/addressChangeSheet'
export { addressChooseSheet } from './changes/addressChooseSheet'
export { customerBirthDateChangeSheet } from './changes/changeSheets'
export { customerCityChangeSheet } from './changes/cityChangeSheet'
export { customerEmailChangeSheet } from './changes/emailChangeSheet'
export { customerGenderChangeSheet, customerTitleChangeSheet } from './changes/entryChangeSheets'
export { customerPhoneChangeSheet } from './changes/phoneChangeSheet'
export { customerSecurityQuestionChangeSheet } from './changes/securityQuestionChangeSheet'
export { SecurityQuestionsScreen } from './SecurityQuestionsScreen'
export { RecognitionSchemaTierScreen } from './tiers/RecognitionSchemaTierScreen'
