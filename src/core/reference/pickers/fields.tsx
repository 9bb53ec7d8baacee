import { NavigationService } from '../../navigation/navigationService'
import { services } from '../../services'
import { PickerField, type PickerFieldProps } from '../../ui/fields/PickerField'
import type { VyrCharityOrganizationDatabaseModel } from '../charityOrganizations'
import type { VyrCountryDatabaseModel, VyrCountryRegionDatabaseModel } from '../countries'
import type { VyrDictionaryItemDatabaseModel } from '../dictionaries'
import type { VyrSecurityQuestionDatabaseModel } from '../securityQuestions'
import {
  charityOrganizationPicker,
  countryPicker,
  dictionaryItemPicker,
  dictionaryItemSearch,
  regionPicker,
  type SecurityQuestionPickerSheetArgs,
  securityQuestionPicker,
} from './sheets'

type Props<T> = Omit<PickerFieldProps<T>, 'text' | 'choose'>

const navigation = () => services.get(NavigationService)

export const CountryPickerField = (props: Props<VyrCountryDatabaseModel>) => (
  <PickerField
    {...props}
    text={({ name }) => name}
    choose={(country, clearable) => navigation().showSheet(countryPicker, { selected: country?.code, clearable })}
  />
)

export const RegionPickerField = ({
  countryCode,
  ...props
}: Props<VyrCountryRegionDatabaseModel> & { countryCode?: string | null }) => (
  <PickerField
    {...props}
    text={({ name }) => name}
    choose={(region, clearable) =>
      navigation().showSheet(regionPicker, { selected: region?.code ?? region?.regionId, clearable, countryCode })
    }
  />
)

interface DictionaryItemFieldProps extends Props<VyrDictionaryItemDatabaseModel> {
  dictionaryCode: string
  /** The dictionary is too long to show whole. */
  search?: boolean
  /** Stands over the choice instead of the label. */
  title?: string
}

export const DictionaryItemField = ({ dictionaryCode, search, title, ...props }: DictionaryItemFieldProps) => (
  <PickerField
    {...props}
    text={({ value }) => value}
    choose={(item, clearable) =>
      navigation().showSheet(search ? dictionaryItemSearch : dictionaryItemPicker, {
        dictionaryCode,
        title: title ?? props.label,
        selected: item?.code,
        clearable,
      })
    }
  />
)

export const SecurityQuestionPickerField = ({
  excludedIds,
  answered,
  ...props
}: Props<VyrSecurityQuestionDatabaseModel> & Pick<SecurityQuestionPickerSheetArgs, 'excludedIds' | 'answered'>) => (
  <PickerField
    {...props}
    text={({ question }) => question}
    choose={(question, clearable) =>
      navigation().showSheet(securityQuestionPicker, {
        selected: question?.questionId,
        clearable,
        excludedIds,
        answered,
      })
    }
  />
)

export const CharityOrganizationPickerField = (props: Props<VyrCharityOrganizationDatabaseModel>) => (
  <PickerField
    {...props}
    text={({ charityName }) => charityName}
    choose={(charity, clearable) =>
      navigation().showSheet(charityOrganizationPicker, { selected: charity?.accountId, clearable })
    }
  />
)
