import { expect, test } from 'vitest'
import { address, desk, fillLogin, phones, rested, sentTo, tap } from './phone'

const phone = phones()

test('a newcomer proves his number, registers, confirms his address and logs in', async () => {
  const page = await phone()
  // Without the rules for passwords, the back end checks his.
  await page.route(/password-policies/, (route) => route.abort())
  const progress = () => page.getByRole('progressbar').getAttribute('aria-valuenow')
  await page.goto(`${address}enrollment`)
  await tap(page, 'Weiter')
  await tap(page, 'E-Mail')
  await page.getByLabel('Vorname *').fill('Jonas')
  await page.getByLabel('Nachname *').fill('Albrecht')
  await page.getByLabel('Mobilfunknummer *').fill('+49 (0)151 98765432')
  expect(await progress()).toBe('33')
  await tap(page, 'Weiter')

  const code = page.getByLabel('Code bestätigen')
  await code.fill('000000')
  await page.getByText('Der Bestätigungscode ist falsch oder abgelaufen').waitFor()
  await rested(page)
  await page.getByRole('dialog').getByRole('button').click()
  expect(await progress()).toBe('33')
  // The number was wrong, it seems; what was typed is still there.
  await page.goBack()
  const first = await sentTo('+4915198765432')
  await tap(page, 'Weiter')
  await expect.poll(() => sentTo('+4915198765432')).not.toBe(first)
  await code.fill((await sentTo('+4915198765432')).match(/\d{6}/)![0])

  await page.getByLabel('E-Mail *').fill('jonas.albrecht@example.com')
  await page.getByLabel('Passwort *').fill('Winter-Reifen-27')
  await page.getByLabel('Passwort bestätigen *').fill('Winter-Reifen-27')
  expect(await progress()).toBe('67')
  await tap(page, 'Weiter')
  await page.getByRole('switch').nth(0).check()
  await page.getByRole('switch').nth(1).check()
  // He is registered, but doesn't hear of it.
  await desk('lose-next-answer?of=enrollment')
  await tap(page, 'Weiter')
  await page.getByRole('dialog').getByRole('button').click()
  // At once, it would pass for the browser's own second try.
  await page.waitForTimeout(1000)
  await tap(page, 'Weiter')
  await tap(page, 'Fertig')

  await page.getByLabel('E-Mail').waitFor()
  const { pathname, search } = new URL((await sentTo('jonas.albrecht')).match(/https\S+/)![0])
  await page.goto(address + pathname.slice(1) + search)
  await tap(page, 'Einloggen')
  await fillLogin(page, 'jonas.albrecht@example.com', 'Winter-Reifen-27')
  await page.getByText('sammelst du Punkte').first().waitFor()
})
