import { expect, test } from 'vitest'
import { logIn, phones, rested } from './phone'

const phone = phones()

test('points go to another member, and the balance shows it at once', async () => {
  const page = await phone()
  const tap = async (name: string) => {
    await rested(page)
    await page.getByRole('button', { name, exact: true }).click()
  }
  await logIn(page)
  await page.getByText('2.480').waitFor()
  await page.goto(new URL('/points', page.url()).href)
  await tap('Punkte übertragen')
  await rested(page)
  await page.locator('button[name=points_operation_value_stepper_plus]').click()
  await page.getByLabel('Mitgliedskartennummer').fill('1234')
  await tap('Weiter')
  await page.getByText('Zu dieser Nummer gehört keine Karte').waitFor()
  await page.goBack()
  await page.getByLabel('Mitgliedskartennummer').fill('7046000012100240')
  await tap('Weiter')
  await tap('Weiter')
  await tap('Punkte übertragen')
  await page.getByText('100 Punkte an Kartennummer 7046000012100240').waitFor()
  await tap('Fertig')
  await page.getByText('2.380').waitFor()
  expect(await page.getByText('2.480').count()).toBe(0)
})
