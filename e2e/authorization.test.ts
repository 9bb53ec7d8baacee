import { expect, test } from 'vitest'
import { address, closeWindow, logIn, openLogin, phones, rested } from './phone'

const phone = phones()

test.each([
  ['nobody@example.com', 'E-Mail-Adresse nicht gefunden'],
  ['ole.brandt@example.com', 'nach mehreren falschen Passwörtern gesperrt'],
  ['ida.sommer@example.com', 'über Google oder Apple registriert'],
])('%s learns why there is no way in: %s', async (email, reason) => {
  const page = await phone()
  await openLogin(page)
  await page.getByLabel('E-Mail').fill(email)
  await rested(page)
  await page.getByRole('button', { name: 'Weiter' }).click()
  if (email.startsWith('ole')) {
    await page.getByLabel('Passwort', { exact: true }).fill('Ruvo-Extras-1')
    await rested(page)
    await page.getByRole('button', { name: 'Einloggen' }).click()
  }
  await page.getByText(reason).waitFor()
})

test('a partner vouches for a member in a window of his own, for this sign-in alone, also after another was left', async () => {
  const page = await phone()
  await page.goto(`${address}coupons-and-vouchers/1002391`)
  await rested(page)
  await page.getByRole('button', { name: 'Weiter' }).click()
  await rested(page)
  await page.getByRole('button', { name: 'Einloggen' }).click()
  const openPartner = async (name: string) => {
    await rested(page)
    const opened = page.waitForEvent('popup')
    await page.getByRole('button', { name, exact: true }).click()
    return opened
  }
  await closeWindow(await openPartner('Facebook'))
  const window = await openPartner('Google')
  const forged = await window.getByRole('link', { name: 'Weiter als Ida Sommer' }).getAttribute('href')
  expect(new URL(forged!).searchParams.get('state')).toBeTruthy()
  await window.getByRole('link', { name: 'Weiter als Ida Sommer' }).click()
  await expect.poll(() => window.isClosed()).toBe(true)
  await page.getByText('Profiltiefe').waitFor()
})

test('with an account at a partner a guest signs up, tells what the partner did not, and goes on without an old invitation', async () => {
  const page = await phone()
  await page.goto(`${address}enrollment?invitationToken=old-88041&promoterIdentifierNo=7046`)
  await rested(page)
  await page.getByRole('button', { name: 'Weiter' }).click()
  await rested(page)
  await page.getByRole('button', { name: 'Google', exact: true }).click()
  await page.getByText('abgelaufen').waitFor()
  await rested(page)
  const opened = page.waitForEvent('popup')
  const signUp = page.waitForRequest(/login-with-social/)
  // The editors' word may come only after the question.
  await page.getByRole('button', { name: /Fortfahren|Continue/ }).click()
  await (await opened).getByRole('link', { name: 'Weiter als Kai Berger' }).click()
  const sent = (await signUp).postDataJSON()
  expect(sent).toEqual({ socialCode: expect.any(String), sso_channel: 'A', promoterIdentifierNo: '7046' })

  await page.getByLabel('Mobilfunknummer *').fill('+49 151 12345671')
  await rested(page)
  await page.getByRole('button', { name: 'Weiter' }).click()
  await page.getByRole('switch').nth(0).check()
  await page.getByRole('switch').nth(1).check()
  await rested(page)
  await page.getByRole('button', { name: 'Weiter' }).click()
  await page.getByText('Wann ist dein Geburtstag?').waitFor()
})

test('killed right after the log-in, the app starts for the member', async () => {
  const page = await phone()
  await logIn(page)
  await page.getByRole('navigation').waitFor()
  await page.reload()
  await page.getByRole('navigation').waitFor()
})
