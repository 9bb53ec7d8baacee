import type { Page, Route } from 'playwright'
import { afterEach, expect, test } from 'vitest'
import { desk, phones, rested, skipMinute, tap, written } from './phone'

const phone = phones()
afterEach(() => desk('network/good'))

/** What the back end was sent. */
const sent = (page: Page) =>
  page.waitForRequest((request) => request.method() === 'POST' && request.url().endsWith('/me/filled-surveys'))

test('a survey goes on where the member was when his phone ended the app', async () => {
  const app = await phone.mortal()
  const open = async () => {
    const { page, kill } = await app.open()
    await page.goto('http://ruvo.localhost/surveys/unfilled')
    await tap(page, /^Wie gefällt dir die App/)
    await tap(page, 'Los geht’s')
    return { page, kill }
  }
  const first = await open()
  await first.page.getByRole('radio', { name: '9' }).click()
  await tap(first.page, 'Weiter')
  await first.page.getByRole('checkbox', { name: 'Coupons' }).click()
  await tap(first.page, 'Weiter')
  await first.page.getByText('Wie oft tankst du?').waitFor()
  await written(first.page)
  first.kill()

  const { page } = await open()
  await page.getByText('Wie oft tankst du?').waitFor()
  await tap(page, 'Zurück')
  expect(await page.getByRole('checkbox', { name: 'Coupons' }).isChecked()).toBe(true)
  await tap(page, 'Zurück')
  expect(await page.getByRole('radio', { name: '9' }).isChecked()).toBe(true)
  await tap(page, 'Abbrechen')
  await tap(page, 'Verlassen')
  await tap(page, /^Wie gefällt dir die App/)
  await tap(page, 'Los geht’s')
  await page.getByText('Wie wahrscheinlich').waitFor()
  expect(await page.getByRole('radio', { checked: true }).count()).toBe(0)
})

test('a survey with every kind of question is filled by keyboard alone, arrives once, and brings its points', async () => {
  const page = await phone.loggedIn()
  await page.goto('/offers/OFFER_APP')
  await page.getByRole('button', { name: 'Umfrage ausfüllen' }).click()

  const { keyboard } = page
  const press = async (...keys: string[]) => {
    for (const key of keys) await keyboard.press(key)
  }
  /** The question is read out first: the way to its answer begins there. */
  const at = async (question: string) => {
    await expect.poll(() => page.evaluate(() => document.activeElement?.textContent)).toBe(question)
    await rested(page)
  }
  const goOn = async () => {
    await page.getByRole('button', { name: 'Weiter' }).focus()
    await rested(page)
    await press('Enter')
  }
  await page.getByRole('heading', { name: 'Wie wahrscheinlich empfiehlst du die App weiter?' }).waitFor()
  await goOn()
  await page.getByText('Dieses Feld ist erforderlich').waitFor()
  // The focus is at the first number.
  await press('Tab', 'Tab', 'Space')
  await goOn()
  await at('Was nutzt du?')
  await press('Tab', 'Space', 'Tab', 'Space')
  await goOn()
  await at('Wie oft tankst du?')
  await goOn()
  await at('Deine Postleitzahl')
  await press('Tab')
  await keyboard.type('5066')
  await press('Enter')
  await page.getByText('Diese Antwort passt hier nicht').waitFor()
  expect(await page.getByRole('textbox', { name: 'Deine Postleitzahl' }).inputValue()).toBe('5066')
  await keyboard.type('7')
  await press('Enter')
  await at('Was sollen wir besser machen?')
  await press('Tab')
  await keyboard.type('Mehr Ladesäulen')
  await goOn()
  await at('Wie viele Autos habt ihr?')
  await press('Tab')
  await keyboard.type('2')
  await press('Enter')
  await at('Wie viel verbraucht dein Auto auf 100 km?')
  await press('Tab')
  await keyboard.type('6,5')
  await press('Enter')
  await at('Fährst du elektrisch?')
  await press('Tab', 'Tab', 'Space')
  await goOn()
  await at('Seit wann hast du dein Auto?')
  await press('Tab', 'Enter')
  await page.getByRole('dialog').getByText('15', { exact: true }).focus()
  await press('Enter')
  await page.getByRole('dialog').getByRole('button', { name: 'Fertig' }).focus()
  await press('Enter')
  await goOn()
  await at('Wann warst du zuletzt bei uns?')
  await goOn()
  await at('Welchen Kraftstoff tankst du?')
  await press('Tab', 'Space')
  await goOn()
  await at('Zeichne deine Lieblingsstation.')

  await desk('lose-next-answer?of=filled-surveys')
  const request = sent(page)
  await page.getByRole('button', { name: 'Senden' }).focus()
  await press('Enter')
  expect((await request).postDataJSON()).toEqual({
    code: 'SURVEY_APP',
    marketingOfferCode: 'OFFER_APP',
    answers: [
      { questionId: 1, answerValue: '2' },
      { questionId: 2, answerValue: 'Karte' },
      { questionId: 2, answerValue: 'Coupons' },
      { questionId: 4, answerValue: '50667' },
      { questionId: 5, answerValue: 'Mehr Ladesäulen' },
      { questionId: 6, answerValue: '2' },
      { questionId: 7, answerValue: '6.5' },
      { questionId: 8, answerValue: '0' },
      { questionId: 9, answerValue: expect.stringMatching(/^\d{4}-\d\d-15$/) },
      { questionId: 11, answerValue: 'DIESEL' },
    ],
  })
  await page.getByText('Vielen Dank!').waitFor()
  await page.getByRole('button', { name: 'Fertig' }).click()
  await page.getByRole('main').getByText('Umfrage ausgefüllt').waitFor()
  await page.goBack()
  await page.getByText('2.580').first().waitFor()
})

test('a survey of the list opens once the member has read what it is about, and leaves the list when it is filled', async () => {
  const page = await phone.loggedIn()
  await page.goto('/surveys/unfilled')
  const survey = page.getByRole('button', { name: 'Dein Kaffee bei uns' })
  await survey.click()
  await page.getByRole('dialog').getByText('Eine Frage').waitFor()
  await page.getByRole('button', { name: 'Los geht’s' }).click()
  await page.getByRole('radio', { name: 'Sehr gut' }).click()

  // The answers stay when they can't be sent.
  const failToSend = (route: Route) =>
    route.request().method() === 'POST' ? route.fulfill({ status: 500 }) : route.fallback()
  // Before it sends, the app asks what is there.
  await page.route('**/me/filled-surveys', failToSend, { times: 2 })
  await page.getByRole('button', { name: 'Senden' }).click()
  await skipMinute(page)
  await page.getByRole('dialog').getByRole('button').click()
  await rested(page)
  await page.getByRole('button', { name: 'Senden' }).click()
  await page.getByRole('button', { name: 'Fertig' }).click()
  await page.getByRole('heading', { name: /^Umfragen/ }).waitFor()
  await survey.waitFor({ state: 'detached' })
})
