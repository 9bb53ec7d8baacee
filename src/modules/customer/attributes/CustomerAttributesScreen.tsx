import { catchError, combineLatest, map, type Observable, of, startWith, switchMap } from 'rxjs'
import { NoDataError } from '../../../core/errors'
import { NavigationService } from '../../../core/navigation/navigationService'
import { AttributesRepository, type VyrAttributeDatabaseModel } from '../../../core/reference/attributes'
import { DictionariesRepository, type VyrDictionaryDatabaseModel } from '../../../core/reference/dictionaries'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { LabelRow } from '../../../core/ui/lists/LabelRow'
import { SectionCard } from '../../../core/ui/lists/SectionCard'
import { Ring } from '../../../core/ui/Spinner'
import { errorText } from '../../../core/ui/screens/errorText'
import { PageBody } from '../../../core/ui/screens/PageBody'
import { FactsSkeleton } from '../../../core/ui/screens/Skeletons'
import { defineScreen } from '../../../core/ui/screens/screen'
import { FreshScreenModel } from '../../../core/ui/screens/screenModel'
import { useViewKey } from '../../../core/ui/viewKey'
import type { Customer } from '../customer'
import { CustomerService } from '../customerService'
import { attributeValueOf, formatAttribute, typeOf } from './attributeTypes'
import styles from './CustomerAttributesScreen.module.css'
import { watchShownAttributes } from './shownAttributes'

interface Row {
  attribute: VyrAttributeDatabaseModel
  /** undefined: its names are on their way. */
  value: string | null | undefined
  /** Why it has only codes. */
  error?: unknown
}

function watchRow(customer: Customer, attribute: VyrAttributeDatabaseModel): Observable<Row> {
  const stored = attributeValueOf(customer, attribute)
  const shown = (dictionary: VyrDictionaryDatabaseModel | null) => ({
    attribute,
    value: stored && formatAttribute(attribute, stored, dictionary),
  })
  if (!stored || !attribute.dictDomain) return of(shown(null))
  return services
    .get(DictionariesRepository)
    .dictionary.watch(attribute.dictDomain)
    .pipe(
      map(shown),
      startWith({ attribute, value: undefined }),
      // Its code says more than nothing.
      catchError((error) => of({ ...shown(null), error })),
    )
}

class CustomerAttributesScreenModel extends FreshScreenModel {
  rows: readonly Row[] = []

  override load() {
    const rows = combineLatest([services.get(CustomerService).watchCustomer(), watchShownAttributes()]).pipe(
      switchMap(([customer, attributes]) => {
        if (!customer) throw new NoDataError('No member')
        return attributes.length ? combineLatest(attributes.map((one) => watchRow(customer, one))) : of([])
      }),
    )
    this.watch(rows, (all) => {
      this.rows = all
    })
  }

  override async refresh() {
    await Promise.all([
      services.get(CustomerService).refreshCustomer(),
      services.get(AttributesRepository).attributes.refresh('C'),
    ])
  }
}

function Attributes({ model }: { model: CustomerAttributesScreenModel }) {
  const change = (attribute: VyrAttributeDatabaseModel) => {
    const type = attribute.editable !== false && typeOf(attribute)
    return type ? () => services.get(NavigationService).showSheet(type.sheet, { code: attribute.code }) : undefined
  }
  const row = ({ attribute, value, error }: Row) => {
    const onClick = change(attribute)
    const nothing = onClick ? t('customer.attributes.add', { attribute: attribute.name ?? '' }) : '-'
    const known = error ? (
      <>
        {value}
        <small className={styles.error}>{errorText(error)}</small>
      </>
    ) : (
      (value ?? nothing)
    )
    return (
      <LabelRow
        key={attribute.code}
        label={attribute.name ?? ''}
        value={value === undefined ? <Ring size={20} /> : known}
        name={`${attribute.code.toLowerCase()}_attribute_button`}
        onClick={onClick}
      />
    )
  }
  return (
    <PageBody data-key={useViewKey('list')}>
      <SectionCard>{model.rows.map(row)}</SectionCard>
    </PageBody>
  )
}

/** What the programme asks beyond a member's usual data. */
export const CustomerAttributesScreen = defineScreen({
  model: () => new CustomerAttributesScreenModel(),
  title: 'customer.attributes.title',
  titleAtOnce: true,
  loading: () => <FactsSkeleton cards={[5]} />,
  empty: ({ rows }) => !rows.length && { text: 'customer.attributes.empty', picture: 'core/empty_large' },
  body: Attributes,
})
