import { expect, test } from 'vitest'
import { address, fillLogin, logIn, openLogin, phones, rested, sentTo } from './phone'

const phone = phones()

test('a log-in that wants a code: closed, wrong, sent again and right, the member always knows where he stands', async () => {
  const page = await phone()
  await logIn(page, 'paul.beispiel@example.com')
  const code = page.getByLabel('Code bestätigen')
  await code.waitFor()
  await page.getByRole('button', { name: 'Abbrechen' }).click()
  await rested(page)
  await page.getByRole('button', { name: 'Einloggen' }).click()

  await code.fill('000000')
  await page.getByText('Der Bestätigungscode ist falsch oder abgelaufen').waitFor()
  await page.getByRole('dialog').getByRole('button', { name: 'Schließen' }).click()
  const first = await sentTo('+49')
  await page.getByRole('button', { name: 'Code erneut senden' }).click()
  await expect.poll(() => sentTo('+49')).not.toBe(first)
  await code.fill((await sentTo('+49')).match(/\d{6}/)![0])
  await page.getByRole('heading', { name: 'Coupons' }).waitFor()
})

test('whoever has no number is asked for it at the next start too, and then never again', async () => {
  const page = await phone()
  await logIn(page, 'tim.schreiber@example.com')
  await page.getByLabel('Mobilfunknummer *').waitFor()
  await page.reload()
  await page.getByLabel('Mobilfunknummer *').fill('+49 (0) 151 12345670')
  await rested(page)
  await page.getByRole('button', { name: 'Weiter' }).click()
  await page.getByRole('heading', { name: 'Coupons' }).waitFor()
  await page.reload()
  await page.getByRole('heading', { name: 'Coupons' }).waitFor()
})

test('a forgotten password is set anew with the link from the mail, and the new one opens the account', async () => {
  const page = await phone()
  await openLogin(page)
  await page.getByLabel('E-Mail').fill('eva.koch@example.com')
  await rested(page)
  await page.getByRole('button', { name: 'Weiter' }).click()
  await page.getByText('Link zum Zurücksetzen').waitFor()
  const { pathname, search } = new URL((await sentTo('eva.koch')).match(/https\S+/)![0])
  await page.goto(address + pathname.slice(1) + search)
  await page.getByLabel('Passwort', { exact: true }).fill('Winter-Reifen-27')
  await page.getByLabel('Passwort bestätigen').fill('Winter-Reifen-27')
  await page.getByRole('button', { name: 'Neues Passwort vergeben' }).click()
  await rested(page)
  await page.getByRole('dialog').getByRole('button', { name: 'Einloggen' }).click()
  await fillLogin(page, 'eva.koch@example.com', 'Winter-Reifen-27')
  await page.getByRole('heading', { name: 'Coupons' }).waitFor()
})
