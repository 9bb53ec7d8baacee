import type { Module } from '../module'
import { AttributesRepository, VyrAttributeDatabaseModel } from './attributes'
import { CountriesRepository, VyrCountryDatabaseModel, VyrCountryRegionDatabaseModel } from './countries'
import { CurrenciesRepository, VyrCurrencyDatabaseModel } from './currencies'
import { DictionariesRepository, VyrDictionaryDatabaseModel } from './dictionaries'
import { ParametersRepository, VyrParameterDatabaseModel } from './parametersRepository'
import { ParametersService } from './parametersService'
import { PartnersRepository, VyrPartnerDatabaseModel } from './partners'
import { PasswordPolicyRepository, VyrPasswordPolicyDatabaseModel } from './passwordPolicies'
import { ProductsRepository, VyrProductCategoryDatabaseModel, VyrProductDatabaseModel } from './products'
import { ProgramsRepository, VyrProgramDatabaseModel } from './programs'
import { RecognitionSchemaRepository, VyrRecognitionSchemaDatabaseModel } from './recognitionSchema'
import { RegistrationFormsRepository, VyrRegistrationFormDatabaseModel } from './registrationForms'
import { SecurityQuestionsRepository, VyrSecurityQuestionDatabaseModel } from './securityQuestions'
import { TagsRepository, VyrTagDatabaseModel } from './tags'

/** The lists and settings of the programme that many features read. */
export const referenceModule: Module = {
  name: 'reference',
  services(services) {
    const all = [
      AttributesRepository,
      CountriesRepository,
      CurrenciesRepository,
      DictionariesRepository,
      ParametersRepository,
      ParametersService,
      PartnersRepository,
      PasswordPolicyRepository,
      ProductsRepository,
      ProgramsRepository,
      RecognitionSchemaRepository,
      RegistrationFormsRepository,
      SecurityQuestionsRepository,
      TagsRepository,
    ]
    for (const Service of all) services.lazy<object>(Service, () => new Service())
  },
  models: [
    VyrAttributeDatabaseModel,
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
    VyrRecognitionSchemaDatabaseModel,
    VyrRegistrationFormDatabaseModel,
    VyrSecurityQuestionDatabaseModel,
    VyrTagDatabaseModel,
  ],
}
