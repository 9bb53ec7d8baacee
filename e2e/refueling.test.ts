import type { Page, Route } from 'playwright'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { address, closeWindow, desk, holdBack, phones, rested, skipMinute } from './phone'

const phone = phones()
const origin = 'http://ruvo.localhost'

beforeEach(async () => {
  await desk('pumps-run/4')
})
afterEach(async () => {
  await desk('network/good')
})

async function tap(page: Page, name: string | RegExp) {
  const wanted = page.getByRole('button', { name }).or(page.getByRole('radio', { name })).last()
  await wanted.waitFor()
  await rested(page)
  await wanted.click()
}

/** At the pumps of a station. */
async function standAtPumps(page: Page) {
  await page.context().grantPermissions(['geolocation'], { origin })
  await page.context().setGeolocation({ latitude: 50.8871, longitude: 7.0603, accuracy: 10 })
}

/** To the last button: with the usual card, all taps but that one. */
async function choosePump(page: Page, { pump = 3, card = '', points = '' }) {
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
async function takeCard(page: Page, card: string) {
  await page.getByText('Ändern').last().click()
  await page.getByRole('dialog').getByText(`•••• ${card}`).click()
  await tap(page, 'Fertig')
}
const pay = (page: Page) => tap(page, 'Bestätigen & Bezahlen')
const says = (page: Page, title: string) => page.getByRole('heading', { name: title }).waitFor()

async function readReceipt(page: Page) {
  await tap(page, /^Beleg/)
  await page.getByText('Vielen Dank und gute Fahrt!').waitFor()
}

const charges = async () => {
  const { ledger } = await (await fetch(`${address}desk/state`)).json()
  return (ledger as { purchase: string }[]).map(({ purchase }) => purchase)
}

/** The back end does it, and its answer never comes. */
async function carryOut(route: Route) {
  await route.fetch({ url: route.request().url().replace(`${origin}/`, address) })
}

/** The back end's answers about a refuelling come late: how many were asked for at once. */
async function slowAnswers(page: Page) {
  const seen = { now: 0, most: 0 }
  await page.route(/\/customer-transactions\/\d+$/, async (route) => {
    seen.most = Math.max(seen.most, ++seen.now)
    await new Promise((resolve) => setTimeout(resolve, Math.random() * 2500))
    await route.continue().catch(() => undefined)
    seen.now--
  })
  return seen
}

test('with five taps from home a pump is released, and the road goes on to the receipt', async () => {
  const page = await phone.loggedIn()
  const asked = await slowAnswers(page)
  // Quicker ones could be free before the first slow answer says that they soon are.
  await desk('pumps-run/1')
  await choosePump(page, {})
  // Another station may lie across the road.
  await page.getByText('Ruvo Köln-PorzFrankfurter Straße 480').last().waitFor()
  await pay(page)
  await page.getByText('Zapfpistole noch nicht abnehmen!').first().waitFor()
  await says(page, 'Tanken abgeschlossen')
  await tap(page, 'Nein, danke')
  await page.waitForTimeout(3000)
  await says(page, 'Tanken abgeschlossen')
  expect(asked.most).toBe(1)
  await tap(page, 'Belegdetails')
  await readReceipt(page)
  await page.goto(origin)
  await page.getByText('Nie mehr anstehen').waitFor()
})

interface Case {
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

/** His page may have opened by itself, but not long after the last tap. */
async function bank(page: Page, answer: string) {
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

// Whatever happens at the pump, it is paid for once or not at all, and the member knows which.
const cases: Record<string, Case> = {
  'the bank asks, and he says yes': { card: '3220', after: (page) => bank(page, 'Ja') },
  'he pays a part with points': {
    points: '5 € Tankrabatt',
    after: (page) => page.getByText('5,63 €').waitFor(),
  },
  'the bank asks, and he says no': {
    card: '3220',
    after: (page) => bank(page, 'Nein'),
    told: 'Wir konnten den Betrag auf deinem Konto nicht reservieren',
    costs: 0,
  },
  'the answer that the pump is released gets lost': { before: () => desk('lose-next-answer?of=init-pump') },
  'the answer hangs, and the pump is free already': {
    async before(page) {
      await desk('pumps-run/1')
      await page.route(/init-pump/, carryOut)
    },
    after: (page) => page.getByText('Bitte nimm die Zapfpistole noch nicht ab').waitFor(),
  },
  'the gateway stops waiting, and the pump is released after that': {
    before: () => desk('late-next-call?of=init-pump'),
  },
  'the answer gets lost, and nobody can say what became of it': {
    async before(page) {
      // He comes back to it while it runs.
      await desk('pumps-run/0.2')
      await page.route(/statuses=/, (route) => route.abort())
      await desk('lose-next-answer?of=init-pump')
    },
    async after(page) {
      await skipMinute(page)
      await page.getByText('Vielleicht ist deine Zapfsäule schon freigegeben').waitFor()
      await page.unroute(/statuses=/)
      await tap(page, 'Schließen')
      await tap(page, /Tankvorgang/)
      await desk('pumps-run/4')
      await desk('pump/lift')
    },
  },
  'the pump is taken': { pump: 2, told: 'Zapfsäule leider nicht verfügbar', costs: 0 },
  'the network is gone while the tank fills': {
    // Quicker, it could be full between two looks of a busy phone.
    before: () => desk('pumps-run/1'),
    async after(page) {
      await says(page, 'Tankvorgang läuft')
      await desk('network/none')
      await page.waitForTimeout(4000)
      await desk('network/good')
    },
  },
}

test.each(Object.entries(cases))('%s', async (_, { pump, card, points, before, after, told, costs = 1 }) => {
  const page = await phone.loggedIn()
  await choosePump(page, { pump, card, points })
  await before?.(page)
  const known = await charges()
  const done = Promise.resolve().then(() => after?.(page))
  await pay(page)
  await done
  await says(page, told ?? 'Tanken abgeschlossen')
  expect((await charges()).length - known.length).toBe(costs)
})

test('killed again and again, the app leads back to the refuelling, which is paid for once', async () => {
  const { open } = await phone.mortal()
  const known = await charges()
  let { page, kill } = await open()
  const startAgain = async () => {
    kill()
    ;({ page, kill } = await open())
  }
  await choosePump(page, { card: '3220' })
  // The back end has done it, and the answer is still on its way.
  const done = new Promise<void>((resolve) => {
    page.route(/init-pump-transaction/, async (route) => {
      await carryOut(route)
      resolve()
    })
  })
  await pay(page)
  await done
  await startAgain()
  // However slowly the app starts here, the tank isn't full before that.
  await desk('pumps-run/0.05')
  await bank(page, 'Ja')
  for (const _ of ['once', 'again']) {
    await startAgain()
    await page.locator('[role=status] h1').last().waitFor()
  }
  kill()
  await desk('pumps-run/4')
  await desk('pump/lift')
  await expect.poll(async () => (await charges()).length - known.length, { timeout: 30_000 }).toBe(1)
  ;({ page, kill } = await open())
  await says(page, 'Tanken abgeschlossen')
  expect((await charges()).length - known.length).toBe(1)
  kill()
})

test('home says that the tank fills until it is paid, and no longer', async () => {
  const page = await phone.loggedIn()
  const known = await charges()
  // He is home before the tank is full.
  await desk('pumps-run/1')
  await choosePump(page, {})
  await pay(page)
  await page.getByText('Zapfpistole noch nicht abnehmen!').first().waitFor()
  await tap(page, 'Schließen')
  await page.getByRole('button', { name: /Tankvorgang/ }).waitFor()
  await page.getByRole('button', { name: /Nie mehr anstehen/ }).waitFor({ timeout: 60_000 })
  expect((await charges()).length - known.length).toBe(1)
})

test('killed before the back end has released the pump, the app leads there once it is', async () => {
  const { open } = await phone.mortal()
  const { page, kill } = await open()
  await choosePump(page, {})
  const release = await holdBack(page, /init-pump/)
  await pay(page)
  await release.sent
  kill()
  const again = await open()
  await again.page.getByText('Nie mehr anstehen').waitFor()
  await again.page.waitForLoadState('networkidle')
  await release.arrive()
  await says(again.page, 'Tanken abgeschlossen')
  again.kill()
})

async function goToTill(page: Page) {
  await page.goto(`${origin}/refueling`)
  await tap(page, /Im Shop/)
  await tap(page, 'QR-Code scannen')
}
async function type(page: Page, code: string) {
  await tap(page, 'Code eingeben')
  await page.getByRole('dialog').getByRole('textbox').fill(code)
  await tap(page, 'Fertig')
}
async function scanTill(page: Page) {
  const { code } = await (await desk('till')).json()
  await type(page, String(code))
  await page.locator('[data-state=top]').getByText('54,85 €').first().waitFor()
  return code
}

test('at the till, a payment that the gateway has given up is told once it is made', async () => {
  const page = await phone.loggedIn()
  const known = await charges()
  await goToTill(page)
  const code = await scanTill(page)
  await page.getByText('•••• 4242').waitFor()
  await desk('late-next-call?of=process-indoor')
  await pay(page)
  await says(page, 'Zahlung abgeschlossen!')
  expect(await charges()).toEqual([String(code), ...known])
})

test('at the till, from the link to the receipt', async () => {
  const page = await phone.loggedIn()
  await goToTill(page)
  await type(page, '77')
  await page.getByText('Ungültiger QR-Code').waitFor()
  await tap(page, 'Schließen')
  const code = await scanTill(page)
  await takeCard(page, '3220')
  const known = await charges()
  await pay(page)
  await bank(page, 'Ja')
  await says(page, 'Zahlung abgeschlossen!')
  // The cashier asks for it.
  await page.locator('[data-state=top]').getByText('54,85 €').waitFor()
  const all = await charges()
  expect(all).toEqual([String(code), ...known])
  await page.goto(`${origin}/transactions`)
  // The latest comes first.
  await page.getByText('54,85').locator('visible=true').first().click()
  await readReceipt(page)
})

test('killed while he pays at the till, the app leads back to what is to be paid, and then to what is', async () => {
  const { open } = await phone.mortal()
  const known = await charges()
  let { page, kill } = await open()
  await goToTill(page)
  const code = await scanTill(page)
  /** His tap goes out, and the app ends before it learns what came of it. */
  const payAndDie = async (arrives: boolean) => {
    await page.getByText('•••• 4242').waitFor()
    const sent = new Promise<void>((resolve) => {
      page.route(/process-indoor-transaction/, async (route) => {
        if (arrives) await carryOut(route)
        resolve()
      })
    })
    await pay(page)
    // The back end may still be at his first try.
    if (arrives) await skipMinute(page)
    await sent
    kill()
    ;({ page, kill } = await open())
  }
  await payAndDie(false)
  await page.locator('[data-state=top]').getByText('54,85 €').first().waitFor()
  await payAndDie(true)
  await says(page, 'Zahlung abgeschlossen!')
  expect(await charges()).toEqual([String(code), ...known])
  kill()
})
