import type { Page } from 'playwright'
import { expect } from 'vitest'
import { address, rested, tap } from './phone'

export const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })

/** To the last button before 500 points are bought for 4.99 €. */
export async function choosePoints(page: Page, card = '•••• 4242') {
  await page.goto('http://ruvo.localhost/points')
  await tap(page, 'Punkte kaufen')
  await rested(page)
  await page.locator('button[name=points_operation_value_stepper_plus]').click()
  await tap(page, 'Weiter')
  await tap(page, 'Weiter')
  await page.getByText('•••• 4242').waitFor()
  if (card === '•••• 4242') return
  await page.getByText('Ändern').click()
  await page.getByRole('dialog').getByText(card).click()
  await tap(page, 'Fertig')
}

export const purchases = async () => {
  const { ledger } = await (await fetch(`${address}desk/state`)).json()
  return (ledger as { purchase: string }[]).map(({ purchase }) => purchase)
}

export const success = 'Deine neuen Punkte sind da'
export const lookAgain = (page: Page) => tap(page, 'Erneut versuchen')

export interface Case {
  card?: string
  /** The words of the last button. */
  pay?: string
  /** Before the last tap. */
  before?: (page: Page) => unknown
  /** After it. */
  after?: (page: Page) => unknown
  told?: string
  charges?: number
}

/** Whatever breaks off, each purchase is charged once at most, and the member knows how it stands. */
export async function buyPoints(page: Page, { card, pay = 'Punkte kaufen', before, after, ...outcome }: Case) {
  const { told = success, charges = 1 } = outcome
  await choosePoints(page, card)
  await before?.(page)
  const known = await purchases()
  await rested(page)
  const done = after && Promise.resolve().then(() => after(page))
  await button(page, pay).last().click()
  await done
  await page.getByText(told).waitFor()
  const all = await purchases()
  expect(all.length - known.length).toBe(charges)
  expect(new Set(all).size).toBe(all.length)
}
