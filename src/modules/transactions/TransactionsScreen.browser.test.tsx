import { createRoot } from 'react-dom/client'
import { of } from 'rxjs'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { ScreenView } from '../../core/ui/screens/ScreenView'
import { transactionsList } from './routes'
import { TransactionsScreen } from './TransactionsScreen'
import { Transaction } from './transaction'
import { TransactionsRepository } from './transactionsRepository'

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
  services.lazy(
    VyrAuthorizationService,
    () => ({ isAuthorized: true, changes: of(true) }) as unknown as VyrAuthorizationService,
  )
  const root = createRoot(document.body.appendChild(document.createElement('div')))
  root.render(
    <ScreenView
      route={transactionsList}
      screen={TransactionsScreen as never}
      args={undefined}
      close={() => {}}
      canGoBack
    />,
  )
  const rows = page.getByRole('listitem')
  await expect.poll(() => rows.elements().length).toBe(booked.length)
  expect(rows.elements().map(({ textContent }) => textContent?.replace(/\s/g, ' '))).toEqual([
    'Tanken64 Punkte49,59 €',
    'Prämie-150 Punkte-9,50 €',
    'Storno-9,50 €',
    'Adresse0 Punkte',
  ])
  root.unmount()
})
