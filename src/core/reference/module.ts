import { type Module, sheetPage } from '../module'
import { AttributesRepository, VyrAttributeDatabaseModel } from './attributes'
import { CharityOrganizationsRepository, VyrCharityOrganizationDatabaseModel } from './charityOrganizations'
import { CountriesRepository, VyrCountryDatabaseModel, VyrCountryRegionDatabaseModel } from './countries'
import { CurrenciesRepository, VyrCurrencyDatabaseModel } from './currencies'
import { DictionariesRepository, VyrDictionaryDatabaseModel } from './dictionaries'
import { ParametersRepository, VyrParameterDatabaseModel } from './parametersRepository'
import { ParametersService } from './parametersService'
import { PartnersRepository, VyrPartnerDatabaseModel } from './partners'
import { PasswordPolicyRepository, VyrPasswordPolicyDatabaseModel } from './passwordPolicies'
import {
  assignmentAttributePicker,
  charityOrganizationPicker,
  countryPicker,
  dictionaryItemPicker,
  dictionaryItemSearch,
  regionPicker,
  securityQuestionPicker,
} from './pickers/sheets'
import { ProductsRepository, VyrProductCategoryDatabaseModel, VyrProductDatabaseModel } from './products'
import { ProgramsRepository, VyrProgramDatabaseModel } from './programs'
import { ProgressTrackersRepository, VyrProgressTrackerDatabaseModel } from './progressTrackers'
import { RecognitionSchemaRepository, VyrRecognitionSchemaDatabaseModel } from './recognitionSchema'
import { RegistrationFormsRepository, VyrRegistrationFormDatabaseModel } from './registrationForms'
import { SecurityQuestionsRepository, VyrSecurityQuestionDatabaseModel } from './securityQuestions'
import { TagsRepository, VyrTagDatabaseModel } from './tags'

const pickers = () => import('./pickers/views')

/** The lists and settings of the programme that many features read. */
export const referenceModule: Module = {
  name: 'reference',
  services(services) {
    const all = [
      AttributesRepository,
      CharityOrganizationsRepository,
      CountriesRepository,
      CurrenciesRepository,
      DictionariesRepository,
      ParametersRepository,
      ParametersService,
      PartnersRepository,
      PasswordPolicyRepository,
      ProductsRepository,
      ProgramsRepository,
      ProgressTrackersRepository,
      RecognitionSchemaRepository,
      RegistrationFormsRepository,
      SecurityQuestionsRepository,
      TagsRepository,
    ]
    for (const Service of all) services.lazy<object>(Service, () => new Service())
  },
  sheets: [
    sheetPage(assignmentAttributePicker, async () => (await pickers()).assignmentAttributePickerSheet),
    sheetPage(charityOrganizationPicker, async () => (await pickers()).charityOrganizationPickerSheet),
    sheetPage(countryPicker, async () => (await pickers()).countryPickerSheet),
    sheetPage(regionPicker, async () => (await pickers()).regionPickerSheet),
    sheetPage(dictionaryItemPicker, async () => (await pickers()).dictionaryItemPickerSheet),
    sheetPage(dictionaryItemSearch, async () => (await pickers()).dictionaryItemSearchSheet),
    sheetPage(securityQuestionPicker, async () => (await pickers()).securityQuestionPickerSheet),
  ],
  models: [
    VyrAttributeDatabaseModel,
    VyrCharityOrganizationDatabaseModel,
    VyrCountryDatabaseModel,
    VyrCountryRegionDatabaseModel,
    VyrCurrencyDatabaseModel,
    VyrDictionaryDatabaseModel,
    VyrParameterDatabaseModel,
    VyrPartnerDatabaseModel,
    VyrPasswordPolicyDatabaseModel,
    VyrProductCategoryDatabaseModel,
    VyrProductDatabaseModel,
    VyrProgramDatabaseModel,
    VyrProgressTrackerDatabaseModel,
    VyrRecognitionSchemaDatabaseModel,
    VyrRegistrationFormDatabaseModel,
    VyrSecurityQuestionDatabaseModel,
    VyrTagDatabaseModel,
  ],
}
