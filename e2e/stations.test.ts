import type { Page } from 'playwright'
import { expect, onTestFinished, test } from 'vitest'
import { closeWindow, desk, phones, rested, tap, top } from './phone'

const phone = phones()

const porz = { latitude: 50.8871, longitude: 7.0603 }
async function standAt(page: Page, place: { latitude: number; longitude: number }) {
  const context = page.context()
  await context.grantPermissions(['geolocation'])
  await context.setGeolocation(place)
}
const map = (page: Page) => page.getByRole('region', { name: 'Karte' })
const answered = (page: Page) => page.waitForResponse((answer) => answer.url().includes('/locations/view'))

test('a member finds a station on the map and in the list, and the way there', async () => {
  const page = await phone.loggedIn()
  await standAt(page, { latitude: 50.9331, longitude: 6.9787 })
  await Promise.all([answered(page), page.goto('/partners/locations')])
  await expect.poll(() => map(page).isVisible()).toBe(true)
  // The station where he stands is in the middle of the map, from nearby without its neighbours.
  await map(page).focus()
  await Promise.all([answered(page), page.keyboard.press('=')])
  const { x, y, width, height } = (await map(page).boundingBox())!
  const details = page.getByRole('dialog', { name: 'Details' })
  await expect
    .poll(
      async () => {
        // A tap above the sheet, once it has come, would close it.
        if (!(await details.isVisible())) await page.touchscreen.tap(x + width / 2, y + height / 2 - 20)
        return details.isVisible()
      },
      { interval: 1000, timeout: 20_000 },
    )
    .toBe(true)
  await details.getByRole('heading', { name: 'Ruvo Köln-Deutz' }).waitFor()
  await details.getByText('Mo - So').waitFor()

  await page.context().route('https://www.google.com/**', (route) => route.fulfill({ body: '' }))
  await rested(page)
  await details.getByRole('button', { name: 'Anfahrtsbeschreibung' }).click()
  const [way] = await Promise.all([
    page.context().waitForEvent('page'),
    page.getByRole('button', { name: 'Öffnen' }).click(),
  ])
  expect(way.url()).toContain('destination=50.9331,6.9787')
  await closeWindow(way)
  await page.keyboard.press('Escape')
  await details.waitFor({ state: 'detached' })

  // The map is moved and zoomed by keys, and the list follows it.
  await map(page).focus()
  await Promise.all([answered(page), page.keyboard.press('-')])
  await rested(page)
  await page.getByRole('tab', { name: 'Liste' }).click()
  const list = page.getByRole('list', { name: 'Tankstellenfinder' })
  await list.getByRole('button', { name: /Ruvo Köln-Deutz/ }).waitFor()
  await rested(page)
  await page.getByRole('button', { name: 'Suche' }).click()
  await page.getByRole('searchbox').fill('porz')
  await page.getByRole('button', { name: /Ruvo Köln-Porz/ }).waitFor()
})

const pay = (page: Page) => page.getByRole('button', { name: 'Nie mehr anstehen' }).click()

test('a member at the pump is found by his position', async () => {
  const page = await phone.loggedIn()
  await standAt(page, porz)
  await pay(page)
  await page.getByText('Frankfurter Straße 480, 51145 Köln').waitFor()
  await top(page).getByText('Tankstelle gefunden').waitFor({ state: 'detached' })
})

test('a member who doesn’t tell where he is can name the pump’s code', async () => {
  const page = await phone.loggedIn()
  await pay(page)
  await top(page).getByText('erlaube der App den Zugriff').waitFor()
  await tap(page, 'QR-Code scannen')
  await tap(page, 'Code eingeben')
  const entry = page.getByRole('dialog')
  await entry.getByRole('textbox').fill('1001')
  await entry.getByRole('button', { name: 'Fertig' }).click()
  await page.getByText('Frankfurter Straße 480, 51145 Köln').waitFor()
})

test('without a network the finder says so, and stations that were there still open', async () => {
  const page = await phone.loggedIn()
  await standAt(page, porz)
  // Nobody is as quick as to lose the network before the map has come.
  await Promise.all([answered(page), page.goto('/partners/locations')])
  await map(page).waitFor()
  await rested(page)
  await page.getByRole('tab', { name: 'Liste' }).click()
  const station = page.getByRole('button', { name: /Ruvo Köln-Porz/ })
  await station.waitFor()
  await page.waitForLoadState('networkidle')
  await page.context().setOffline(true)
  await page.getByRole('tab', { name: 'Karte' }).click()
  await map(page).focus()
  await page.keyboard.press('-')
  await page.getByText('letzten bekannten Stand').waitFor()
  await page.getByRole('tab', { name: 'Liste' }).click()
  await rested(page)
  await station.click()
  await page.getByRole('dialog', { name: 'Details' }).getByText('Frankfurter Straße 480').waitFor()
  await page.context().setOffline(false)
})

test('a search for stations that couldn’t ask doesn’t say that there are none', async () => {
  const page = await phone.loggedIn()
  await standAt(page, porz)
  await page.goto('/partners/locations')
  await page.getByRole('button', { name: 'Suchen' }).click()
  const field = page.getByRole('searchbox')
  await field.fill('Hamburg')
  await top(page).getByText('Keine Ergebnisse gefunden').waitFor()
  await page.context().setOffline(true)
  await field.fill('München')
  await top(page).getByText('Bitte versuch es später noch einmal').waitFor()
  await page.context().setOffline(false)
  await page.getByRole('button', { name: 'Erneut versuchen' }).click()
  await top(page).getByText('Keine Ergebnisse gefunden').waitFor()
})

/** A member's phone with the platform's own edition. */
async function platformPhone() {
  const page = await phone.loggedIn()
  await desk('edition/platform?strict')
  onTestFinished(async () => void (await desk('edition/brand')))
  return page
}

test('in the platform’s edition a member finds the stations that he has marked, and what they offer', async () => {
  const page = await platformPhone()
  await page.goto('/partners/locations/4713')
  const details = page.getByRole('dialog', { name: 'Stationsdetails' })
  await details.getByRole('heading', { name: 'Ruvo Bonn-Beuel' }).waitFor()
  await rested(page)
  await details.getByRole('button', { name: 'Favoriten', pressed: false }).click()
  await details.getByRole('button', { name: 'Favoriten', pressed: true }).waitFor()
  await details.getByRole('button', { name: 'Fünfmal waschen' }).waitFor()
  await details.getByRole('button', { name: 'Alle: Angebote' }).click()
  await page.getByRole('heading', { name: 'Angebote', level: 1 }).waitFor()
  // The sheet is still on its way out.
  await page.locator('[data-state=top]').getByRole('button', { name: 'Fünfmal waschen' }).waitFor()
  expect(await page.getByText('Gemüsekiste').count()).toBe(0)

  await page.goto('/partners/locations')
  await page.getByRole('tab', { name: 'Favoriten' }).click()
  await page.getByRole('button', { name: /Ruvo Bonn-Beuel/ }).waitFor()
  // One that he has never been near to.
  await rested(page)
  await page.getByRole('button', { name: 'Suchen' }).click()
  await page.getByRole('searchbox').fill('Hamburg')
  await page
    .getByText(/^Ruvo .* Hamburg$/)
    .first()
    .waitFor()
})

test('in the platform’s edition a member pays at each station that offers it, at as many pumps as it has', async () => {
  const page = await platformPhone()
  await standAt(page, porz)
  await page.goto('/')
  await pay(page)
  await page.getByText('Zapfsäule auswählen').waitFor()
  expect(await page.getByRole('radio', { name: /Zapfsäule/ }).count()).toBe(7)

  await standAt(page, { latitude: 50.7389, longitude: 7.1256 })
  await page.goBack()
  await rested(page)
  await pay(page)
  await top(page).getByText('mobiles Bezahlen an der Tankstelle Ruvo Bonn-Beuel nicht verfügbar').waitFor()
})

test('in the platform’s edition a member whom nobody finds takes the station that he searches for', async () => {
  const page = await platformPhone()
  await page.goto('/refueling')
  await tap(page, /An der Zapfsäule bezahlen/)
  await tap(page, 'Manuell auswählen')
  await tap(page, 'Suchen')
  await page.getByRole('searchbox').fill('Frankfurter')
  await tap(page, /Ruvo Köln-Porz/)
  await tap(page, 'Auswählen')
  await top(page).getByText('Zapfsäule auswählen').waitFor()
})
