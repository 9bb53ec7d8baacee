import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { desk, fillLogin, logIn, phones, rested, sentTo, top } from './phone'

const phone = phones()
const sheet = (page: Page) => page.locator('[data-state=top] [role=dialog]')

async function open(page: Page, row: string) {
  await rested(page)
  await top(page).getByRole('button', { name: row }).click()
}
async function finish(page: Page) {
  await rested(page)
  await sheet(page).getByRole('button', { name: 'Fertig' }).click()
}

test('a changed name shows wherever it stands, a refused one says why, and a birth date is given once', async () => {
  const page = await phone()
  await logIn(page, 'lena.neumann@example.com')
  await open(page, 'Später fragen')
  await open(page, 'Mein Konto')
  await open(page, 'Name')
  const [first, last] = [page.getByLabel('Vorname'), page.getByLabel('Nachname')]
  await last.fill('')
  await finish(page)
  await page.getByText('Dieses Feld ist erforderlich').waitFor()
  await last.fill('Neumann 2')
  await finish(page)
  await page.getByText('darf keine Ziffern enthalten').waitFor()
  expect(await last.evaluate((field) => field === document.activeElement)).toBe(true)
  await first.fill('Magdalena')
  await last.fill('Neumann-Wolf')
  await finish(page)
  await page.getByText('Dein Name ist geändert').waitFor()
  await finish(page)
  await top(page).getByRole('heading', { name: 'Magdalena Neumann-Wolf' }).waitFor()

  await open(page, 'Geburtsdatum')
  await finish(page)
  await page.getByText('Dieses Feld ist erforderlich').waitFor()
  await page.getByRole('dialog').getByRole('button', { name: 'Geburtsdatum' }).click()
  await sheet(page).getByLabel('Jahr').selectOption('1990')
  await sheet(page).getByText('15', { exact: true }).click()
  await finish(page)
  await finish(page)
  await page.getByText('Dein Geburtsdatum ist geändert').waitFor()
  await finish(page)
  await top(page).getByText('.1990').waitFor()
  expect(await page.getByRole('button', { name: 'Geburtsdatum' }).count()).toBe(0)

  await page.goBack()
  await page.getByText('Hallo Magdalena').waitFor()
  await page.reload()
  await page.getByText('Hallo Magdalena').waitFor()
})

test('a new password: refused with a reason, perhaps taken when the answer is lost, and then it opens the account', async () => {
  const page = await phone.loggedIn()
  const change = async (old: string, next: string) => {
    await page.getByLabel('Aktuelles Passwort').fill(old)
    await page.getByLabel('Neues Passwort', { exact: true }).fill(next)
    await page.getByLabel('Neues Passwort bestätigen').fill(next)
    await finish(page)
  }
  const read = async (words: string) => {
    await top(page).getByText(words).waitFor()
    await rested(page)
    await top(page).getByRole('button', { name: 'Schließen' }).click()
  }
  await open(page, 'Mein Konto')
  await open(page, 'Passwort ändern')
  await change('Falsch-1', 'Winter-Reifen-27')
  await read('prüfe dein aktuelles Passwort')
  await change('Ruvo-Extras-1', 'Ruvo-Extras-1')
  await read('bereits verwendet')
  await desk('lose-next-answer?of=password')
  await change('Ruvo-Extras-1', 'Winter-Reifen-27')
  await read('Dein neues Passwort kann schon gelten')
  expect(await page.getByLabel('Aktuelles Passwort').count()).toBe(0)

  await open(page, 'Ausloggen')
  await open(page, 'Ausloggen')
  await fillLogin(page, 'erika.mustermann@example.com', 'Winter-Reifen-27')
  await page.getByText('Hallo Erika').waitFor()
})

test('a change that wants a code: given up, all is as it was typed; with the code it is done', async () => {
  const page = await phone()
  const giveCode = async () => page.getByLabel('Code bestätigen').fill((await sentTo('+49')).match(/\d{6}/)![0])
  await logIn(page, 'paul.beispiel@example.com')
  await page.getByLabel('Code bestätigen').waitFor()
  await giveCode()
  await open(page, 'Mein Konto')
  await open(page, 'Name')
  await page.getByLabel('Vorname').fill('Pauline')
  await finish(page)
  await page.getByLabel('Code bestätigen').waitFor()
  await open(page, 'Abbrechen')
  await sheet(page).waitFor()
  expect(await page.getByLabel('Vorname').inputValue()).toBe('Pauline')
  await finish(page)
  await page.getByLabel('Code bestätigen').waitFor()
  await giveCode()
  await page.getByText('Dein Name ist geändert').waitFor()
  await finish(page)
  await top(page).getByRole('heading', { name: 'Pauline Beispiel' }).waitFor()
})
