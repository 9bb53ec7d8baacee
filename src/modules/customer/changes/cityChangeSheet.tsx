import { showSuccessSheet } from '../../../core/dialogs/dialogs'
import { DictionariesRepository, type VyrDictionaryItemDatabaseModel } from '../../../core/reference/dictionaries'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { ChoiceRow } from '../../../core/ui/fields/ChoiceRow'
import { Field } from '../../../core/ui/fields/field'
import { Message } from '../../../core/ui/fields/Message'
import { useField } from '../../../core/ui/fields/useField'
import { ItemList } from '../../../core/ui/lists/ItemList'
import { NothingFound, SearchedList } from '../../../core/ui/pickers/SearchedList'
import { searched } from '../../../core/ui/pickers/searched'
import { errorText } from '../../../core/ui/screens/errorText'
import { tapsAbout } from '../../../core/ui/screens/tapsAbout'
import { useWatched } from '../../../core/ui/useWatched'
import { changeSheet } from './changeSheet'

type Found = readonly VyrDictionaryItemDatabaseModel[] | { error: unknown }

const search = (text: string, signal: AbortSignal): Promise<Found> =>
  services
    .get(DictionariesRepository)
    .searchByFirstLetters('CITIES', text.toLowerCase(), signal)
    .catch((error) => ({ error }))

/** There are too many to show them all. */
function CitySearch({ field, query }: { field: Field<string | null>; query: Field }) {
  useField(field)
  const { searching, found } = useWatched(() => searched(query, search)) ?? { searching: false, found: null }
  return (
    <SearchedList
      query={query}
      searching={searching}
      onKeyDown={(event) => {
        if (event.key !== 'Enter') return
        // The results are there already; the keyboard makes room for them.
        event.preventDefault()
        event.currentTarget.blur()
      }}
    >
      <Message>{found && 'error' in found ? errorText(found.error) : field.message}</Message>
      {!found && field.value && (
        <ChoiceRow selected onClick={() => undefined}>
          {field.value}
        </ChoiceRow>
      )}
      {Array.isArray(found) && !found.length && <NothingFound>{t('customer.city_change.search.empty')}</NothingFound>}
      {Array.isArray(found) && (
        <ItemList items={found as readonly VyrDictionaryItemDatabaseModel[]} id={({ code }) => code} rowHeight={57}>
          {({ code, value }) => (
            <ChoiceRow
              name="customer_city_item_tap"
              selected={value === field.value}
              onClick={() => {
                field.value = value
              }}
              {...tapsAbout('Customer city', code)}
            >
              {value}
            </ChoiceRow>
          )}
        </ItemList>
      )}
    </SearchedList>
  )
}

/** What was typed is no choice yet. */
const isChosen = (city: string | null, typed: string) =>
  !!city?.toLowerCase().startsWith(typed.trim().toLowerCase()) || !typed.trim()

export const customerCityChangeSheet = changeSheet({
  about: async ({ customer }) => (await customer()).address?.additionalInfo ?? null,
  texts: 'customer.city_change',
  doneName: 'change_button',
  doneView: 'done_button',
  async fields({ rule, validators }, present) {
    const { pattern, optional } = await rule('city', false)
    // The back end keeps it there.
    return { additionalInfo: new Field(present, validators.pattern(pattern, { optional })), query: new Field('') }
  },
  clears: ({ additionalInfo }) => (additionalInfo?.value ? additionalInfo : undefined),
  body: ({ fields }) => <CitySearch field={fields.additionalInfo} query={fields.query} />,
  async send({ additionalInfo, query }, customers, present) {
    const { value } = additionalInfo
    const isCleared = value === null && present !== null
    if (isCleared || isChosen(value, query.value)) return customers.change((backend) => backend.changeCity(value))
    additionalInfo.refuse(t('customer.city_change.choose'))
    return false
  },
  done: () => showSuccessSheet(t('customer.city_change.success')),
})
