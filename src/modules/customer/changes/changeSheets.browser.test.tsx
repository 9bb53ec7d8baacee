import { createRoot, type Root } from 'react-dom/client'
import { of } from 'rxjs'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { NavigationService } from '../../../core/navigation/navigationService'
import { sheet } from '../../../core/navigation/route'
import { AttributesRepository, VyrAttributeDatabaseModel } from '../../../core/reference/attributes'
import { CountriesRepository } from '../../../core/reference/countries'
import { DictionariesRepository, VyrDictionaryDatabaseModel } from '../../../core/reference/dictionaries'
import {
  RegistrationFormsRepository,
  VyrRegistrationFormDatabaseModel,
} from '../../../core/reference/registrationForms'
import { services } from '../../../core/services'
import { overrideTexts } from '../../../core/translations/texts'
import { FormValidators } from '../../../core/ui/fields/formValidators'
import { SheetView } from '../../../core/ui/screens/SheetView'
import { attributeChangeSheet } from '../attributes/attributeChangeSheet'
import { Address, Customer } from '../customer'
import { CustomerService } from '../customerService'
import { customerAddressChangeSheet } from './addressChangeSheet'
import { customerNamesChangeSheet } from './changeSheets'
import { customerEmailChangeSheet } from './emailChangeSheet'
import { customerGenderChangeSheet } from './entryChangeSheets'
import { customerPhoneChangeSheet } from './phoneChangeSheet'

let root: Root
/** What the back end was asked to change. */
let sent: unknown[][]
beforeEach(() => {
  sent = []
  root = createRoot(document.body.appendChild(document.createElement('div')))
})
afterEach(() => root.unmount())

const customer = new Customer({
  id: 1,
  firstName: 'Lena',
  lastName: 'Neumann',
  gender: 'X',
  address: new Address({
    street: 'Rue Noire',
    house: '3',
    postalCode: '57000',
    city: 'Metz',
    country: 'FR',
    region: 'FR-57',
  }),
  attributes: [{ code: 'PLATE', value: 'K-RU 27' }] as never,
})
const code = 'PLATE'
const plate = { code, name: 'Kennzeichen', domain: 'C', type: 'D', valueType: 'S', visible: true }

interface Case {
  view: { sheet: unknown }
  member?: Customer
  /** What the programme's form asks of properties. */
  rules?: Record<string, { mandatory?: boolean; pattern?: string }>
  attribute?: Partial<VyrAttributeDatabaseModel>
  fill?: [label: string, text: string]
  choose?: string
}

function open({ view, member = customer, rules = {}, attribute }: Case) {
  const register = (key: abstract new (...args: never[]) => unknown, made: object) => services.lazy(key, () => made)
  const backend = new Proxy(
    {},
    {
      get:
        (_, name) =>
        async (...given: unknown[]) =>
          sent.push([name, ...given]),
    },
  )
  const change = async (send: (to: object) => Promise<unknown>) => {
    await send(backend)
    return true
  }
  const fields = Object.entries(rules).map(([property, rule]) => ({ property, ...rule }))
  const genders = new VyrDictionaryDatabaseModel({
    code: 'GENDERS',
    items: [{ code: 'F', value: 'weiblich' }] as never,
  })
  const nothing = { watch: () => of([]) }
  register(NavigationService, { showSheet: async () => undefined })
  register(FormValidators, new FormValidators({ parameter: async () => null, passwordPolicies: async () => [] }))
  register(CustomerService, {
    watchCustomer: () => of(member),
    change,
    changeMobile: (mobile: string) =>
      change((to) => (to as { changeMobile: typeof change }).changeMobile(mobile as never)),
  })
  register(RegistrationFormsRepository, {
    watchForm: () => of(new VyrRegistrationFormDatabaseModel({ name: 'CUSTOMER', fields: fields as never })),
  })
  register(CountriesRepository, { countries: nothing, regions: nothing })
  register(DictionariesRepository, { dictionary: { watch: () => of(genders) } })
  register(AttributesRepository, {
    attributes: { watch: () => of([new VyrAttributeDatabaseModel({ ...plate, ...attribute })]) },
  })
  root.render(<SheetView kind={sheet('test')} sheet={view.sheet as never} args={{ code }} close={() => {}} />)
}

const known = { street: 'Rue Noire', house: '3', postalCode: '57000', city: 'Metz', apartmentNumber: null }
const abroad = { country: 'FR', region: 'FR-57' }

test.each<[string, Case, sent: unknown[] | string]>([
  [
    'a new street leaves a country that no list has',
    { view: customerAddressChangeSheet, fill: ['Straße *', 'Rue Blanche'] },
    ['changeAddress', { ...known, ...abroad, street: 'Rue Blanche' }],
  ],
  ['a gender that the list has lost stays', { view: customerGenderChangeSheet }, ['changeGender', 'X']],
  ['a gender may be none', { view: customerGenderChangeSheet, choose: 'Keine' }, ['changeGender', null]],
  [
    'a gender that must be known stays when it is tapped again',
    {
      view: customerGenderChangeSheet,
      member: new Customer({ id: 1, gender: 'F' }),
      rules: { gender: { mandatory: true } },
      choose: 'weiblich',
    },
    ['changeGender', 'F'],
  ],
  [
    'a number goes where it may',
    { view: customerPhoneChangeSheet, rules: { 'address.mobile': { mandatory: false } } },
    ['changeMobile', null],
  ],
  ['a number must be there unless the form says otherwise', { view: customerPhoneChangeSheet }, 'erforderlich'],
  [
    'a name is as the form wants it',
    { view: customerNamesChangeSheet, rules: { lastName: { pattern: '^[A-Z]+$' } } },
    'Ungültig',
  ],
  [
    'a licence plate changes',
    { view: attributeChangeSheet, attribute: { editable: true }, fill: ['Kennzeichen', 'K-RU 28'] },
    ['changeAttribute', code, 'K-RU 28'],
  ],
  ['what the programme doesn’t open to changes is only shown', { view: attributeChangeSheet }, 'K-RU 27'],
])('%s', async (_, given, expected) => {
  open(given)
  const done = page.getByRole('button', { name: 'Fertig' })
  await expect.element(done).toBeVisible()
  if (given.fill) await page.getByRole('textbox', { name: given.fill[0] }).fill(given.fill[1])
  if (given.choose) await page.getByRole('radio', { name: given.choose }).click()
  await done.click()
  if (typeof expected === 'string') await expect.element(page.getByText(expected)).toBeVisible()
  else await expect.poll(() => sent).toEqual([expected])
  if (typeof expected === 'string') expect(sent).toEqual([])
})

test.each([
  [true, 'Fertig'],
  [false, 'Speichern'],
])('the sheet for the address, confirmed %s, is done with "%s"', async (emailConfirmed, done) => {
  open({ view: customerEmailChangeSheet, member: new Customer({ id: 1, emailConfirmed }) })
  await expect.element(page.getByRole('button', { name: done })).toBeVisible()
})

test('beside the title stand the editors’ words for this sheet, else the app’s', async () => {
  await overrideTexts('de', '{"customer": {"phone_change": {"done": "Nummer sichern"}}}')
  open({ view: customerPhoneChangeSheet })
  await expect.element(page.getByRole('button', { name: 'Nummer sichern' })).toBeVisible()
  await expect.element(page.getByRole('button', { name: 'Abbrechen' })).toBeVisible()
  await overrideTexts('de', '')
})
