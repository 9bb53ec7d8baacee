import { expect, test } from 'vitest'
import { address, desk, enterPlatform, phones, rested, sentTo, showTab, tap } from './phone'

const phone = phones()

/** A phone with the platform's own edition, whose owner has come to the ways in. */
async function platformPhone() {
  await desk('edition/platform')
  const page = await phone()
  await enterPlatform(page)
  return page
}

/** The address in a mail, as the phone's app would open it. */
function linkIn(mail: string) {
  const { pathname, search } = new URL(mail.match(/https\S+/)![0])
  return address + pathname.slice(1) + search
}

test('a newcomer registers by the programme’s own form, sees his card, coupons and profile, leaves, and others come in with a partner’s account', async () => {
  const page = await platformPhone()
  await tap(page, 'Registrieren')
  await tap(page, 'Vollständige Registrierung')
  await page.getByLabel('Mobilfunknummer *').fill('+4915198765432')
  await page.getByLabel('Kartennummer').fill('7046000012349993')
  await tap(page, 'Weiter')

  await page.getByLabel('Vorname *').fill('Jonas')
  await page.getByLabel('Nachname *').fill('Albrecht')
  await page.getByRole('button', { name: 'Wohnort' }).click()
  await page.getByLabel('Suchen').fill('bon')
  // That was the last question of the page, which leads on by itself.
  await page.getByText('Bonn').click()

  await page.getByLabel('E-Mail *').fill('jonas.albrecht@example.com')
  await page.getByLabel('Benutzername').fill('jonas94')
  await page.getByLabel('Passwort *').fill('Winter-Reifen-27')
  await page.getByLabel('Passwort bestätigen *').fill('Winter-Reifen-27')
  await tap(page, 'Weiter')

  const questions = page.getByRole('group')
  for (const [at, question] of ['Wie hieß dein erstes Haustier?', 'Was war dein erstes Auto?'].entries()) {
    await questions.nth(at).getByRole('button', { name: 'Sicherheitsfrage' }).click()
    await page.getByRole('dialog').getByText(question).click()
    const answer = questions.nth(at).getByLabel('Antwort')
    await expect.poll(() => answer.evaluate((field) => field === document.activeElement)).toBe(true)
    await page.keyboard.type('Bello')
  }
  await tap(page, 'Weiter')

  for (const [label, value] of Object.entries({ Stadt: 'Bonn', Straße: 'Am Markt', Hausnummer: '4', PLZ: '53111' }))
    await page.getByLabel(label).fill(value)
  const region = page.getByRole('button', { name: 'Region' })
  const choose = async (field: string, value: string) => {
    await rested(page)
    await page.getByRole('button', { name: field }).click()
    await rested(page)
    await page.getByRole('dialog').getByText(value).click()
  }
  await choose('Land', 'Österreich')
  await choose('Region', 'Wien')
  await expect.poll(() => region.textContent()).toBe('Wien')
  await choose('Land', 'Deutschland')
  await expect.poll(() => region.textContent()).toBe('')
  await tap(page, 'Weiter')
  await tap(page, 'Weiter')
  await page.getByRole('switch').nth(0).check()
  await page.getByRole('switch').nth(1).check()
  await tap(page, 'Weiter')
  await tap(page, 'Erledigt')

  // The programme wants the address confirmed, which is the member's own matter.
  await page.getByLabel('E-Mail').fill('jonas.albrecht@example.com')
  await page.getByLabel('Passwort').fill('Winter-Reifen-27')
  await tap(page, 'Einloggen')
  await page.getByText('Hallo Jonas').waitFor()
  await page.goto(linkIn(await sentTo('jonas.albrecht')))
  await page.getByText('Deine E-Mail-Adresse').waitFor()

  await page.goto(address)
  await tap(page, 'Meine virtuelle Karte')
  await page.getByRole('dialog').getByText('Jonas Albrecht').waitFor()
  await page.keyboard.press('Escape')
  await showTab(page, 'Coupons')
  await page.getByText('10 % Rabatt auf Prämien').locator('visible=true').first().waitFor()

  // His name stays at the top of the page, with the search, and leads to his profile.
  await showTab(page, 'Startseite')
  await page.getByText('Hallo Jonas').hover()
  await page.mouse.wheel(0, 600)
  await page.locator('header').getByRole('button', { name: 'Suchen' }).click()
  await page.getByRole('searchbox').waitFor()
  await page.goBack()
  await page.getByRole('button', { name: 'Jonas Albrecht' }).click()
  await page.getByText('jonas.albrecht@example.com').waitFor()
  await page.goBack()

  for (const partner of ['Google', 'Facebook']) {
    await showTab(page, 'Mehr')
    await tap(page, 'Ausloggen')
    await page.getByRole('dialog').getByRole('button', { name: 'Ausloggen' }).click()
    await page.getByText('Willkommen!').waitFor()
    await page.goBack()
    await tap(page, 'Einloggen')
    const opened = page.waitForEvent('popup')
    await tap(page, partner)
    await (await opened).getByRole('link', { name: 'Weiter als Ida Sommer' }).click()
    await page.getByText('Hallo Ida').waitFor()
  }
})

test('whoever has forgotten his password sets a new one, by his answers or by a link', async () => {
  const page = await platformPhone()
  await tap(page, 'Einloggen')
  await tap(page, 'E-Mail')
  const forget = async (way: string) => {
    await tap(page, 'Passwort vergessen?')
    await tap(page, way)
    await page.getByRole('heading', { name: 'Passwort vergessen' }).waitFor()
  }
  const dismiss = async () => {
    await rested(page)
    await page.getByRole('dialog').getByRole('button').click()
  }
  // Not on the page below.
  const fill = (label: string | RegExp, value: string) =>
    page.getByLabel(label).and(page.locator('input:not([inert] *)')).fill(value)
  const choosePassword = async (button: string, confirmation: string) => {
    await fill(confirmation, 'Winter-Reifen-27')
    await fill(/^(Neues )?Passwort$/, 'Winter-Reifen-27')
    await tap(page, button)
  }
  await forget('Sicherheitsfragen')
  await fill('E-Mail', 'erika.mustermann@example.com')
  await tap(page, 'Weiter')
  await page.getByLabel('Wie hieß dein erstes Haustier?').fill('Bello')
  await page.getByLabel('In welcher Stadt bist du geboren?').fill('Bonn')
  await tap(page, 'Weiter')
  await page.getByText('Diese Antwort stimmt nicht.').waitFor()
  await dismiss()
  await page.getByLabel('In welcher Stadt bist du geboren?').fill('Köln')
  await tap(page, 'Weiter')
  await choosePassword('Neues Passwort festlegen', 'Passwortbestätigung')
  await page.getByText('Dein neues Passwort gilt ab jetzt.').waitFor()
  await dismiss()

  await forget('E-Mail senden')
  await fill('E-Mail', 'max.mustermann@example.com')
  await tap(page, 'Passwort zurücksetzen')
  await expect.poll(() => sentTo('max.mustermann')).toContain('reset-password')
  await page.goto(linkIn(await sentTo('max.mustermann')))
  // The link serves once: whoever loses the answer learns that his new password may hold already.
  await desk('lose-next-answer?of=password-change')
  await choosePassword('Passwort festlegen', 'Passwort bestätigen')
  await page.getByText('Dein neues Passwort kann schon gelten').waitFor()
  await dismiss()
  await tap(page, 'Einloggen')
  await tap(page, 'E-Mail')
  await fill('E-Mail', 'max.mustermann@example.com')
  await fill('Passwort', 'Winter-Reifen-27')
  await rested(page)
  // The way in has the same words, and a moment longer to go.
  await page.getByRole('button', { name: 'Einloggen' }).last().click()
  await page.getByText('Hallo Max').waitFor()
})
