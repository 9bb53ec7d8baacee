import type { Page } from 'playwright'
import { beforeAll, expect, test } from 'vitest'
import { address, desk, phones, rested, sentTo, tap, top } from './phone'

const phone = phones()
beforeAll(() => desk('edition/platform'))

async function logIn(page: Page, email: string, password: string) {
  await page.getByLabel('E-Mail').fill(email)
  await page.getByLabel('Passwort', { exact: true }).fill(password)
  await tap(page, 'Einloggen')
}
async function openProfile(email: string) {
  const page = await phone()
  await tap(page, 'Speichern')
  await tap(page, 'Überspringen')
  await tap(page, 'Einloggen')
  await tap(page, /E-Mail/)
  await logIn(page, email, 'Ruvo-Extras-1')
  await page.getByText('Hallo ').waitFor()
  await page.goto(`${address}member-profile`)
  return page
}
/** Sends a change, and reads that it is done. */
async function finish(page: Page, words: string, done = 'Fertig') {
  await tap(page, done)
  await page.getByText(words).waitFor()
  await tap(page, 'Fertig')
}

test('whatever a member changes shows in his profile at once, and stays', async () => {
  const page = await openProfile('erika.mustermann@example.com')
  await tap(page, /Wohnort/)
  await page.getByRole('searchbox').fill('mün')
  await tap(page, 'Fertig')
  await page.getByText('Tippe auf eine Stadt').waitFor()
  await top(page).getByRole('radio', { name: 'Münster' }).click()
  await finish(page, 'Dein Wohnort ist geändert')
  await tap(page, /Wohnort Münster/)
  await tap(page, 'Löschen')
  await page.getByText('Dein Wohnort ist geändert').waitFor()
  await tap(page, 'Fertig')

  await tap(page, /Geschlecht weiblich/)
  await top(page).getByRole('radio', { name: 'Keine' }).click()
  await finish(page, 'Dein Geschlecht ist geändert')

  const picked = page.waitForEvent('filechooser')
  await tap(page, /Profilfoto/)
  await tap(page, /Galerie/)
  await (await picked).setFiles('docs/screens.webp')
  await finish(page, 'Dein Profilbild ist geändert')
  await top(page).locator('[data-key=customer_profile_screen_avatar] img[src^=blob]').waitFor()

  await tap(page, /Lieferadresse/)
  await tap(page, /^Land/)
  await top(page).getByRole('radio', { name: 'Österreich' }).click()
  await expect.poll(() => top(page).getByRole('button', { name: 'Region' }).textContent()).toBe('')
  await page.getByLabel('PLZ').fill('1010')
  await tap(page, 'Fertig')
  // The programme's own rule for it.
  await page.getByText('Ungültig').waitFor()
  await tap(page, 'Abbrechen')

  await tap(page, /Meine Präferenzen/)
  await tap(page, /Interessen/)
  await top(page).getByRole('checkbox', { name: 'Kaffee' }).click()
  await finish(page, 'Interessen wurde aktualisiert')
  await tap(page, /Verbrauch/)
  await page.getByRole('textbox', { name: 'Verbrauch' }).fill('6,45')
  await finish(page, 'wurde aktualisiert')

  await page.reload()
  await top(page).getByRole('button', { name: 'Interessen Reisen' }).waitFor()
  await top(page).getByRole('button', { name: '6,45' }).waitFor()
  await page.goto(`${address}member-profile`)
  await top(page).getByRole('button', { name: 'Geschlecht hinzufügen' }).waitFor()
  await top(page).getByRole('button', { name: 'Wohnort hinzufügen' }).waitFor()
})

test('a member answers a question for bad days, moves to another address and password, and comes in with both', async () => {
  const page = await openProfile('max.mustermann@example.com')
  await tap(page, /Sicherheitsfragen/)
  await tap(page, /Frage hinzufügen/)
  await tap(page, /Frage/)
  await top(page).getByRole('radio', { name: 'Haustier' }).click()
  await page.getByRole('textbox', { name: 'Antwort' }).fill('Bello')
  await desk('lose-next-answer?of=security-answers')
  await tap(page, 'Speichern')
  await tap(page, 'Schließen')
  await finish(page, 'Deine Sicherheitsfrage ist', 'Speichern')
  await tap(page, /Haustier/)
  await tap(page, /Frage löschen/)
  await tap(page, 'Löschen')
  await page.getByText('erfolgreich gelöscht').waitFor()
  await tap(page, 'Fertig')
  await top(page).getByText('noch keine Fragen').waitFor()
  await page.goBack()

  await tap(page, /E-Mail/)
  await page.getByLabel('Neue E-Mail').fill('max@example.org')
  await finish(page, 'Bestätigungslink')
  await tap(page, /max@example\.org/)
  await page.getByText('nicht verifiziert').first().waitFor()
  await tap(page, 'Abbrechen')
  const { pathname, search } = new URL((await sentTo('max@example.org')).match(/https\S+/)![0])
  await page.goto(address + pathname.slice(1) + search)
  await rested(page)

  await page.goto(`${address}member-profile`)
  await tap(page, /Passwort ändern/)
  await page.getByLabel('Aktuelles Passwort').fill('Ruvo-Extras-1')
  await page.getByLabel('Passwort', { exact: true }).fill('Winter-Reifen-27')
  await page.getByLabel('Passwortbestätigung').fill('Winter-Reifen-27')
  await finish(page, 'mit deinem neuen Passwort')
  await logIn(page, 'max@example.org', 'Winter-Reifen-27')
  await page.getByText('Hallo Max').waitFor()
})
