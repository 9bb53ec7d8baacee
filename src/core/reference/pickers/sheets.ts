import { sheet } from '../../navigation/route'
import type { PickerArguments } from '../../ui/pickers/pickerSheet'
import type { VyrCharityOrganizationDatabaseModel } from '../charityOrganizations'
import type { VyrCountryDatabaseModel, VyrCountryRegionDatabaseModel } from '../countries'
import type { VyrDictionaryItemDatabaseModel } from '../dictionaries'
import type { VyrSecurityQuestionDatabaseModel } from '../securityQuestions'

export interface RegionPickerSheetArguments extends PickerArguments {
  countryCode?: string | null
}
export interface DictionaryItemPickerSheetArguments extends PickerArguments {
  /** Such as "GENDERS". */
  dictionaryCode: string
}
export interface SecurityQuestionPickerSheetArgs extends PickerArguments {
  /** Chosen already, in another field. */
  excludedIds?: readonly number[]
  /** Only those that the member has answered, or only the others. */
  answered?: boolean
}
export interface AssignmentAttributePickerSheetArgs extends PickerArguments {
  /** One of the member's attributes that has parts, and the part that is asked for. */
  code: string
  subAttributeCode: string
}

const list = { draggable: false }

// All take the code or id of what is chosen now, and answer null when the member took the choice back.
export const countryPicker = sheet<PickerArguments, VyrCountryDatabaseModel | null>('countryPicker', list)
export const regionPicker = sheet<RegionPickerSheetArguments, VyrCountryRegionDatabaseModel | null>(
  'regionPicker',
  list,
)
export const dictionaryItemPicker = sheet<DictionaryItemPickerSheetArguments, VyrDictionaryItemDatabaseModel | null>(
  'dictionaryItemPicker',
  list,
)
/** For a dictionary that is too long to show, such as "CITIES". */
export const dictionaryItemSearch = sheet<DictionaryItemPickerSheetArguments, VyrDictionaryItemDatabaseModel | null>(
  'dictionaryItemSearch',
  list,
)
export const securityQuestionPicker = sheet<SecurityQuestionPickerSheetArgs, VyrSecurityQuestionDatabaseModel | null>(
  'securityQuestionPicker',
  list,
)
export const charityOrganizationPicker = sheet<PickerArguments, VyrCharityOrganizationDatabaseModel | null>(
  'charityOrganizationPicker',
  list,
)
/** Answers one of the values that the attribute can have. */
export const assignmentAttributePicker = sheet<AssignmentAttributePickerSheetArgs, string | null>(
  'assignmentAttributePicker',
)
