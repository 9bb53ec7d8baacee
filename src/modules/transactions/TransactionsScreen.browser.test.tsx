import { createRoot, type Root } from 'react-dom/client'
import { of } from 'rxjs'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import type { Route } from '../../core/navigation/route'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { ScreenView } from '../../core/ui/screens/ScreenView'
import { LocationsRepository } from '../locations/locationsRepository'
import { RefuelingTransaction } from '../refueling/refuelingTransaction'
import { PlatformTransactionDetailsView } from './details/PlatformTransactionDetailsView'
import { transactionDetails, transactionsList } from './routes'
import { TransactionsScreen } from './TransactionsScreen'
import { Transaction } from './transaction'
import { TransactionsHistoryService } from './transactionsHistoryService'
import { TransactionsRepository } from './transactionsRepository'

services.lazy(
  VyrAuthorizationService,
  () => ({ isAuthorized: true, changes: of(true) }) as unknown as VyrAuthorizationService,
)
let root: Root
beforeEach(() => {
  root = createRoot(document.body.appendChild(document.createElement('div')))
})
afterEach(() => root.unmount())
const show = (route: Route<never, void>, screen: unknown, args?: object) =>
  root.render(<ScreenView route={route} screen={screen as never} args={args as never} close={() => {}} canGoBack />)

const booked = [
  ['ER', 'Tanken', 64, 49.59],
  ['BR', 'Prämie', -150, 9.5],
  ['BR', 'Storno', 0, -9.5],
  ['CA', 'Adresse', 0, 0],
] as const

test('each booking bears its own name, tells what goes out as less than nothing, and says so when it cost nothing', async () => {
  const all = booked.map(
    ([type, typeName, points, totalValue], at) =>
      new Transaction({ transactionId: at + 1, type, typeName, points, totalValue, currencyCode: 'EUR' }),
  )
  services.lazy(TransactionsRepository, () => ({ watchDisplayed: () => of(all) }) as unknown as TransactionsRepository)
  show(transactionsList, TransactionsScreen)
  const rows = page.getByRole('listitem')
  await expect.poll(() => rows.elements().length).toBe(booked.length)
  expect(rows.elements().map(({ textContent }) => textContent?.replace(/\s/g, ' '))).toEqual([
    'Tanken64 Punkte49,59 €',
    'Prämie-150 Punkte-9,50 €',
    'Storno-9,50 €',
    'Adresse0 Punkte',
  ])
})

test('fuel that nothing was booked for opens too, from home', async () => {
  const refueling = new RefuelingTransaction({ transactionId: 7, status: 'FAILED', locationName: 'Ruvo Köln-Porz' })
  const history = { watchHistoryItem: () => of({ transaction: null, refueling }), loadDetails: async () => {} }
  services.lazy(TransactionsHistoryService, () => history as unknown as TransactionsHistoryService)
  const station = { address: { street: 'Frankfurter Straße', house: '480' } }
  services.lazy(LocationsRepository, () => ({ watchStation: () => of(station) }) as unknown as LocationsRepository)
  show(transactionDetails, PlatformTransactionDetailsView, { transactionId: 0, itemId: '0-7' })
  await expect.element(page.getByText('Ruvo Köln-Porz')).toBeVisible()
  await expect.element(page.getByText('Frankfurter Straße 480')).toBeVisible()
  await expect.element(page.getByText('Fehlgeschlagen')).toBeVisible()
})
