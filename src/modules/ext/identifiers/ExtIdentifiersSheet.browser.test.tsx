import { flushSync } from 'react-dom'
import { createRoot, type Root } from 'react-dom/client'
import { BehaviorSubject, type Observable, of, throwError } from 'rxjs'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { PartnerCardConfig } from '../../../core/configuration'
import { CmsParametersRepository } from '../../../core/content/parameters'
import { DatabaseService } from '../../../core/database/database'
import { DeviceScreenService } from '../../../core/device/deviceScreen'
import { NoConnectionException } from '../../../core/errors'
import { ParametersRepository } from '../../../core/reference/parametersRepository'
import { ParametersService } from '../../../core/reference/parametersService'
import { services } from '../../../core/services'
import { VyrAuthorizationService } from '../../../core/session'
import { OnTop } from '../../../core/ui/screens/phoneHooks'
import { SheetView } from '../../../core/ui/screens/SheetView'
import { Customer } from '../../customer/customer'
import { CustomerService } from '../../customer/customerService'
import { identifiers } from '../../identifiers/routes'
import { ExtIdentifiersSheet } from './ExtIdentifiersSheet'

let root: Root
let codes = 0
let barcodeType: BehaviorSubject<{ value: string } | null>
beforeEach(() => {
  root = createRoot(document.body.appendChild(document.createElement('div')))
  const screen = {
    showCode: () => {
      codes++
      return () => void codes--
    },
  }
  services.lazy(DeviceScreenService, () => screen as DeviceScreenService)
  services.lazy(ParametersService, () => new ParametersService())
  // Nobody has ever heard from the editors' back end.
  const failing = { refreshParameter: () => Promise.reject(new NoConnectionException('No connection')) }
  services.lazy(CmsParametersRepository, () => failing as unknown as CmsParametersRepository)
  barcodeType = new BehaviorSubject<{ value: string } | null>(null)
  services.lazy(DatabaseService, () => ({ watchById: () => barcodeType }) as unknown as DatabaseService)
  setRule(of(null))
  services.lazy(PartnerCardConfig, () => new PartnerCardConfig())
  services.lazy(VyrAuthorizationService, () => ({ isAuthorized: true }) as VyrAuthorizationService)
})
afterEach(() => root.unmount())

function setRule(rule: Observable<{ value: string } | null>) {
  const repository = { parameter: { watch: () => rule } }
  services.lazy(ParametersRepository, () => repository as unknown as ParametersRepository)
}

function show(customer: object, onTop = true) {
  const member = new Customer({ id: 1, ...customer })
  services.lazy(CustomerService, () => ({ watchCustomer: () => of(member) }) as unknown as CustomerService)
  const { sheet } = ExtIdentifiersSheet
  flushSync(() =>
    root.render(
      <OnTop value={onTop}>
        <SheetView kind={identifiers} sheet={sheet as never} args={undefined} close={() => {}} />
      </OnTop>,
    ),
  )
}
const card = (identifierNo: string) => ({ identifiers: [{ identifierNo }] })

test.each([
  ['without a name', card('7046000012345678'), '7046 0000 1234 5678', 1],
  ['with a middle name alone', { middleName: 'Kim', ...card('12') }, 'Kim12', 1],
  ['without a card', { firstName: 'Lena', identifiers: [] }, 'No cards found', 0],
  ['with an empty card number', { firstName: 'Lena', ...card('') }, 'No cards found', 0],
])('a member %s', async (_, customer, text, shown) => {
  show(customer)
  await expect.poll(() => document.body.textContent).toContain(text)
  expect(document.querySelectorAll('img[src^="data:"]')).toHaveLength(shown)
  expect(codes).toBe(shown)
})

test('the card shows before anybody knows which code the tills like best', async () => {
  show(card('7046000012345678'))
  const isSquare = () => {
    const code = document.querySelector<HTMLElement>('img[src^="data:"]')
    return code && code.style.width === code.style.height
  }
  await expect.poll(isSquare).toBe(true)
  barcodeType.next({ value: 'code128' })
  await expect.poll(isSquare).toBe(false)
})

test('a card whose number may have to be rewritten shows no barcode before the rule is known', async () => {
  setRule(throwError(() => new NoConnectionException('No connection')))
  show({ firstName: 'Lena', ...card('7046000012345678') })
  await expect.poll(() => document.querySelector('[name=retry_button]')).not.toBe(null)
  expect(codes).toBe(0)
  setRule(of({ value: '^(.+)$=>;$1?' }))
  document.querySelector<HTMLButtonElement>('[name=retry_button]')!.click()
  await expect.poll(() => codes).toBe(1)
})

test('the screen is bright only while nothing covers the card', async () => {
  show(card('12'))
  await expect.poll(() => codes).toBe(1)
  show(card('12'), false)
  await expect.poll(() => codes).toBe(0)
  show(card('12'))
  await expect.poll(() => codes).toBe(1)
  root.render(null)
  await expect.poll(() => codes).toBe(0)
})
