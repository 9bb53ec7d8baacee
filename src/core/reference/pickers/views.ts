import { map } from 'rxjs'
import { byName } from '../../database/byName'
import { services } from '../../services'
import { t } from '../../translations/texts'
import { type PickerArguments, pickerSheet } from '../../ui/pickers/pickerSheet'
import { AttributesRepository } from '../attributes'
import { CharityOrganizationsRepository, type VyrCharityOrganizationDatabaseModel } from '../charityOrganizations'
import { CountriesRepository, type VyrCountryDatabaseModel, type VyrCountryRegionDatabaseModel } from '../countries'
import { DictionariesRepository, type VyrDictionaryItemDatabaseModel } from '../dictionaries'
import { SecurityQuestionsRepository, type VyrSecurityQuestionDatabaseModel } from '../securityQuestions'
import type {
  AssignmentAttributePickerSheetArgs,
  DictionaryItemPickerSheetArguments,
  RegionPickerSheetArguments,
  SecurityQuestionPickerSheetArgs,
} from './sheets'

const countries = () => services.get(CountriesRepository)
const dictionaries = () => services.get(DictionariesRepository)
const attributes = () => services.get(AttributesRepository).attributes
const charities = () => services.get(CharityOrganizationsRepository).organizations
const questions = () => services.get(SecurityQuestionsRepository).questions

export const countryPickerSheet = pickerSheet<VyrCountryDatabaseModel, PickerArguments>({
  title: () => t('core.country_selection.title'),
  id: ({ code }) => code,
  label: ({ name }) => name,
  items: () => countries().watchByName(),
  refresh: () => countries().countries.refresh(),
  name: 'country_item_tap',
  itemType: 'Country',
})

export const regionPickerSheet = pickerSheet<VyrCountryRegionDatabaseModel, RegionPickerSheetArguments>({
  title: () => t('core.region_selection.title'),
  id: ({ code, regionId }) => code ?? regionId,
  label: ({ name }) => name,
  items: ({ countryCode }) =>
    countries()
      .regions.watch()
      .pipe(map((all) => byName(all.filter((region) => !countryCode || region.countryCode === countryCode)))),
  refresh: () => countries().regions.refresh(),
  delay: 0,
  name: 'region_item_tap',
  // The reports have always called it so.
  itemType: 'Language',
})

const dictionaryItem = {
  title: () => '',
  id: ({ code }: VyrDictionaryItemDatabaseModel) => code,
  label: ({ value }: VyrDictionaryItemDatabaseModel) => value,
  name: 'dictionary_item_tap',
  itemType: 'Dictionary item',
  about: ({ dictionaryCode }: DictionaryItemPickerSheetArguments) => ({ type: 'Dictionary', value: dictionaryCode }),
}

export const dictionaryItemPickerSheet = pickerSheet<
  VyrDictionaryItemDatabaseModel,
  DictionaryItemPickerSheetArguments
>({
  ...dictionaryItem,
  items: ({ dictionaryCode }) =>
    dictionaries()
      .dictionary.watch(dictionaryCode)
      .pipe(map((dictionary) => dictionary?.items ?? [])),
  refresh: ({ dictionaryCode }) => dictionaries().dictionary.refresh(dictionaryCode),
})

export const dictionaryItemSearchSheet = pickerSheet<
  VyrDictionaryItemDatabaseModel,
  DictionaryItemPickerSheetArguments
>({
  ...dictionaryItem,
  search: (text, { dictionaryCode }, signal) =>
    dictionaries().searchByFirstLetters(dictionaryCode, text.toLowerCase(), signal),
})

export const securityQuestionPickerSheet = pickerSheet<
  VyrSecurityQuestionDatabaseModel,
  SecurityQuestionPickerSheetArgs
>({
  title: () => t('core.security_question_selection.title'),
  id: ({ questionId }) => questionId,
  label: ({ question }) => question,
  items: ({ excludedIds = [], answered }) =>
    questions()
      .watch()
      .pipe(
        map((all) =>
          all.filter((one) => !excludedIds.includes(one.questionId) && (answered ?? one.answered) === one.answered),
        ),
      ),
  refresh: () => questions().refresh(),
  delay: 0,
  name: 'security_question_item_tap',
  itemType: 'Security question',
})

export const charityOrganizationPickerSheet = pickerSheet<VyrCharityOrganizationDatabaseModel>({
  title: () => t('core.charity_organization_selection.title'),
  id: ({ accountId }) => accountId,
  label: ({ charityName }) => charityName,
  items: () => charities().watch(),
  refresh: () => charities().refresh(),
  name: 'charity_organization_item_tap',
  itemType: 'Organization',
  itemValue: ({ organizationId }) => organizationId,
})

export const assignmentAttributePickerSheet = pickerSheet<string, AssignmentAttributePickerSheetArgs>({
  title: () => t('core.assignment_selection.title'),
  id: (value) => value,
  label: (value) => value,
  items: ({ code, subAttributeCode }) =>
    attributes()
      .watch('C')
      .pipe(
        map((all) => {
          const attribute = all.find((one) => one.type === 'G' && one.visible && one.code === code)
          const parts = attribute?.subAttributes ?? []
          return parts.find((part) => part.code === subAttributeCode && part.valuesList?.length)?.valuesList ?? []
        }),
      ),
  refresh: () => attributes().refresh('C'),
  name: 'assignment_attribute_value_item_tap',
  itemType: 'Assignment attribute value item',
})
