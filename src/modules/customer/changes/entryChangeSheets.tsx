import { firstValueFrom, map } from 'rxjs'
import { showSuccessSheet } from '../../../core/dialogs/dialogs'
import { DictionariesRepository, type VyrDictionaryItemDatabaseModel } from '../../../core/reference/dictionaries'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Field } from '../../../core/ui/fields/field'
import { ListField } from '../../../core/ui/fields/ListField'
import { useWatched } from '../../../core/ui/useWatched'
import type { CustomerBackend } from '../customerBackend'
import { changeSheet } from './changeSheet'

interface EntrySheet {
  property: 'gender' | 'title'
  dictionary: 'GENDERS' | 'TITLES'
  send: (backend: CustomerBackend, code: string | null) => Promise<unknown>
}

const dictionaries = () => services.get(DictionariesRepository).dictionary
const watchEntries = (code: EntrySheet['dictionary']) =>
  dictionaries()
    .watch(code)
    .pipe(map((known) => known?.items ?? []))

interface Props extends Pick<EntrySheet, 'property' | 'dictionary'> {
  field: Field<readonly string[]>
  first: readonly VyrDictionaryItemDatabaseModel[]
}

function Entries({ field, property, dictionary, first }: Props) {
  const entries = useWatched(() => watchEntries(dictionary)) ?? first
  return (
    <ListField
      label={t(`customer.${property}_change.title`)}
      name={`customer_${property}_item_tap`}
      itemType={`Customer ${property}`}
      none={(field.validator?.optional ?? true) && t('core.common.none')}
      options={entries.map(({ code, value }) => ({ value: code, label: value ?? '' }))}
      field={field}
    />
  )
}

/** One entry of a dictionary, kept by its code. */
const entryChangeSheet = ({ property, dictionary, send }: EntrySheet) =>
  changeSheet({
    about: () => firstValueFrom(watchEntries(dictionary)),
    texts: `customer.${property}_change`,
    doneName: 'change_button',
    doneView: 'done_button',
    async fields({ customer, rule, validators }) {
      const [{ [property]: code }, { optional }] = await Promise.all([customer(), rule(property, false)])
      return { [property]: new Field<readonly string[]>(code ? [code] : [], optional ? null : validators.required()) }
    },
    body: ({ fields, about }) => (
      <Entries field={fields[property]!} property={property} dictionary={dictionary} first={about} />
    ),
    refresh: () => dictionaries().refresh(dictionary),
    send: (fields, customers) => customers.change((backend) => send(backend, fields[property]!.value[0] ?? null)),
    done: () => showSuccessSheet(t(`customer.${property}_change.success`)),
  })

export const customerGenderChangeSheet = entryChangeSheet({
  property: 'gender',
  dictionary: 'GENDERS',
  send: (backend, code) => backend.changeGender(code),
})
export const customerTitleChangeSheet = entryChangeSheet({
  property: 'title',
  dictionary: 'TITLES',
  send: (backend, code) => backend.changeTitle(code),
})
