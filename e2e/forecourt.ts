import type { Page, Route } from 'playwright'
import { afterEach, beforeEach, expect } from 'vitest'
import { address, closeWindow, desk, tap } from './phone'

export const origin = 'http://ruvo.localhost'

/** Pumps that are quick, and a network that is good, whatever the test before has left. */
export function forecourt() {
  beforeEach(async () => {
    await desk('pumps-run/4')
  })
  afterEach(async () => {
    await desk('network/good')
  })
}

/** What waits at the pumps goes on at once, and all that follows quickly. */
export async function hurry() {
  await desk('pumps-run/20')
  await desk('pump/lift')
}

/** At the pumps of a station. */
async function standAtPumps(page: Page) {
  await page.context().grantPermissions(['geolocation'], { origin })
  await page.context().setGeolocation({ latitude: 50.8871, longitude: 7.0603, accuracy: 10 })
}

/** To the last button: with the usual card, all taps but that one. */
export async function choosePump(page: Page, { pump = 3, card = '', points = '' }) {
  await standAtPumps(page)
  await tap(page, /Nie mehr anstehen/)
  await tap(page, `Zapfsäule Nr. ${pump}`)
  await tap(page, '50 €')
  await tap(page, 'Weiter')
  await page.getByText('•••• 4242').waitFor()
  if (points) {
    await tap(page, 'Einlösung auswählen')
    await tap(page, new RegExp(`^${points}`))
    await tap(page, 'Fertig')
  }
  if (card) await takeCard(page, card)
}
export async function takeCard(page: Page, card: string) {
  await page.getByText('Ändern').last().click()
  await page.getByRole('dialog').getByText(`•••• ${card}`).click()
  await tap(page, 'Fertig')
}
export const pay = (page: Page) => tap(page, 'Bestätigen & Bezahlen')
export const says = (page: Page, title: string) => page.getByRole('heading', { name: title }).waitFor()

export async function readReceipt(page: Page) {
  await tap(page, /^Beleg$/)
  await page.getByText('Vielen Dank und gute Fahrt!').waitFor()
}

export const charges = async () => {
  const { ledger } = await (await fetch(`${address}desk/state`)).json()
  return (ledger as { purchase: string }[]).map(({ purchase }) => purchase)
}

/** The back end does it, and its answer never comes. */
export async function carryOut(route: Route) {
  await route.fetch({ url: route.request().url().replace(`${origin}/`, address) })
}

/** His page may have opened by itself, but not long after the last tap. */
export async function bank(page: Page, answer: string) {
  await tap(page, 'Seite der Bank öffnen')
  const others = () =>
    page
      .context()
      .pages()
      .filter((other) => other.url().includes('/bank/'))
  await expect.poll(() => others().length).toBeGreaterThan(0)
  await others()[0]!.getByRole('button', { name: answer }).click()
  for (const other of others()) await closeWindow(other)
}

export interface Case {
  pump?: number
  card?: string
  /** What he pays with points. */
  points?: string
  /** Before the last tap. */
  before?: (page: Page) => unknown
  /** After it. */
  after?: (page: Page) => unknown
  told?: string
  costs?: number
}

/** Whatever happens at the pump, it is paid for once or not at all, and the member knows which. */
export async function refuel(page: Page, { pump, card, points, before, after, told, costs = 1 }: Case) {
  await choosePump(page, { pump, card, points })
  await before?.(page)
  const known = await charges()
  const done = Promise.resolve().then(() => after?.(page))
  await pay(page)
  await done
  await says(page, told ?? 'Tanken abgeschlossen')
  expect((await charges()).length - known.length).toBe(costs)
}

export async function goToTill(page: Page) {
  await page.goto(`${origin}/refueling`)
  await tap(page, /Im Shop/)
  await tap(page, 'QR-Code scannen')
}
export async function typeCode(page: Page, code: string) {
  await tap(page, 'Code eingeben')
  await page.getByRole('dialog').getByRole('textbox').fill(code)
  await tap(page, 'Fertig')
}
export async function scanTill(page: Page) {
  const { code } = await (await desk('till')).json()
  await typeCode(page, String(code))
  await page.locator('[data-state=top]').getByText('54,85 €').first().waitFor()
  return code
}
