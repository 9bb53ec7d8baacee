import type { Page } from 'playwright'
import { address, tap } from './phone'

export async function putIntoBasket(page: Page, code: string, price?: string) {
  await page.goto(`http://ruvo.localhost/rewards/catalog/${code}`)
  if (price) await page.getByRole('radio', { name: price }).click()
  await tap(page, 'In den Warenkorb')
  await tap(page, 'Zum Warenkorb')
}

export async function payWith(page: Page, button: string, card: string) {
  await tap(page, button)
  await page.getByRole('dialog').getByText(card).click()
  await tap(page, 'Fertig')
}

/** From the basket to the last question, and past it. */
export async function order(page: Page) {
  await tap(page, 'Weiter')
  await tap(page, 'Bestellung abschließen')
  await tap(page, 'Bestellung aufgeben')
}

/** What the back ends have booked since the last look. */
export async function booked(login = 'erika') {
  const { members, ledger } = await (await fetch(`${address}desk/state`)).json()
  const { points } = members.find((member: { login: string }) => member.login.startsWith(login))
  return { points, charged: ledger.map(({ amount }: { amount: number }) => amount) }
}
