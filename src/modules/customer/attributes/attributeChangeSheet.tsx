import { firstValueFrom } from 'rxjs'
import { showSuccessSheet } from '../../../core/dialogs/dialogs'
import { NoDataError } from '../../../core/errors'
import { AttributesRepository, type VyrAttributeDatabaseModel } from '../../../core/reference/attributes'
import { DictionariesRepository } from '../../../core/reference/dictionaries'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { LabelRow } from '../../../core/ui/lists/LabelRow'
import { type ChangeSheetBody, changeSheet, type Source } from '../changes/changeSheet'
import styles from './attributeChangeSheet.module.css'
import { attributeValueOf, formatAttribute, typeOf } from './attributeTypes'

interface Arguments {
  code: string
}

async function find({ customer }: Source, { code }: Arguments) {
  const attributes = services.get(AttributesRepository).attributes.watch('C')
  const [member, all] = await Promise.all([customer(), firstValueFrom(attributes)])
  const attribute = all.find((one) => one.code === code)
  const type = attribute && typeOf(attribute)
  if (!type) throw new NoDataError(`No attribute ${code}`)
  const { dictDomain, defaultValue, editable } = attribute
  const { dictionary } = services.get(DictionariesRepository)
  const names = dictDomain ? await firstValueFrom(dictionary.watch(dictDomain)) : null
  const stored = attributeValueOf(member, attribute)
  return {
    attribute,
    shown: stored && formatAttribute(attribute, stored, names),
    /** Only what the programme lets the member change is asked for. */
    question: editable ? type.ask(attribute, stored ?? defaultValue ?? '', names) : null,
  }
}
type Found = Awaited<ReturnType<typeof find>>

const nameOf = ({ name }: VyrAttributeDatabaseModel) => name ?? ''
const itemOf = (code: string) => ({ type: 'Attribute', value: code })

const Value = ({ about: { attribute, shown, question } }: ChangeSheetBody<object, Arguments, Found>) => (
  <>
    {attribute.description && <p className={styles.description}>{attribute.description}</p>}
    {question?.view ?? <LabelRow label={nameOf(attribute)} value={shown} />}
  </>
)

/** One sheet for whatever the programme has added to a member's data. */
export const attributeChangeSheet = changeSheet({
  about: find,
  texts: 'customer.attribute_change',
  title: (about) => (about ? t('customer.attribute_change.title', { attribute: nameOf(about.attribute) }) : ''),
  doneName: 'change_button',
  doneView: 'done_button',
  item: ({ code }) => itemOf(code),
  fields: (_, { question }) => ({ ...(question && { value: question.field }) }),
  // A calendar can't take a day back.
  clears: ({ value }) => (value?.value instanceof Date ? value : undefined),
  body: Value,
  send: (_, customers, { attribute, question }) =>
    customers.change((backend) => backend.changeAttribute(attribute.code, question?.answer() ?? null)),
  done: ({ attribute }) =>
    showSuccessSheet(t('customer.attribute_change.success', { attribute: nameOf(attribute) }), {
      source: itemOf(attribute.code),
    }),
})
