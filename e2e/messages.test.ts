import { expect, test } from 'vitest'
import { address, phones, pullDown, rested, tap } from './phone'

const phone = phones()

test('what is read or deleted on one phone is so on the other after a pull, also when the answer was lost', async () => {
  const phones = [await phone.loggedIn(), await phone.loggedIn()] as const
  const [here, there] = phones
  for (const page of phones) {
    await page.getByRole('button', { name: 'Nachrichten 2' }).click()
    await page.getByRole('heading', { name: 'Nachrichten (3)' }).waitFor()
  }
  await here.getByRole('button', { name: 'Doppelte Punkte' }).click()
  const file = here.waitForEvent('download')
  await here.getByRole('button', { name: 'Preisliste Wäsche.pdf 617 B' }).click()
  expect((await file).suggestedFilename()).toBe('Preisliste Wäsche.pdf')
  await here.getByRole('button', { name: 'Zurück' }).click()

  await here.getByRole('button', { name: 'Willkommen' }).click()
  await rested(here)
  await fetch(`${address}desk/lose-next-answer?of=/delete`, { method: 'POST' })
  await here.getByRole('button', { name: 'Löschen' }).click()
  await here.getByRole('dialog').filter({ hasText: 'gelöscht' }).getByRole('button').click()

  await pullDown(there)
  for (const page of phones) {
    await page.getByRole('heading', { name: 'Nachrichten (2)' }).waitFor()
    await expect.poll(() => page.getByRole('img', { name: 'Ungelesen' }).count()).toBe(1)
  }
})

test('a message whose attachments can’t be had shows all the same', async () => {
  const page = await phone.loggedIn('max.mustermann@example.com')
  await page.getByRole('button', { name: 'Nachrichten 2' }).click()
  await page.getByRole('heading', { name: 'Nachrichten (3)' }).waitFor()
  await page.route(/attachments/, (route) => route.abort())
  await page.getByRole('button', { name: 'Doppelte Punkte' }).click()
  await page.getByText('Zu deinen Coupons').waitFor()
})

test('a push message shows in the open app, and its button opens what it is about, a plain one itself', async () => {
  const page = await phone.loggedIn()
  await page.getByText('Hallo Erika').waitFor()
  // Beside the app, the desk does what the phone and the push service would do.
  const desk = await page.context().newPage()
  await desk.setViewportSize({ width: 900, height: 900 })
  await desk.route('/', (frame) => frame.abort())
  await desk.goto('/desk')
  await desk.getByLabel('What it is about').selectOption('COUPON_TYPES')
  await desk.getByRole('button', { name: 'Arrives in the open app' }).click()
  await desk.getByRole('button', { name: 'Ansehen' }).click()
  await page.getByRole('heading', { name: 'Coupons', exact: true }).waitFor()
  // It lies over the page that he was on.
  await tap(page, 'Zurück')
  await desk.getByRole('button', { name: 'Arrives in the open app' }).click()
  await page.getByRole('button', { name: 'Nachrichten 3' }).waitFor()

  await desk.getByLabel('What it is about').selectOption('Itself, in the inbox')
  await desk.getByRole('button', { name: 'Is tapped by the member' }).click()
  await page.getByText('Auf jede Wagenwäsche, nur mit der App.').waitFor()
})

test('killed before it hears that a message is deleted, the app doesn’t show it again', async () => {
  const app = await phone.mortal()
  const first = await app.open()
  await first.page.goto('http://ruvo.localhost/messages')
  await first.page.getByRole('button', { name: 'Deine Punkte verfallen' }).click()
  await rested(first.page)
  const answered = new Promise((answer) =>
    first.page.route('**/delete', async (route) => {
      await route.fetch({ url: route.request().url().replace('http://ruvo.localhost/', address) })
      answer(null)
    }),
  )
  await first.page.getByRole('button', { name: 'Löschen' }).click()
  await answered
  first.kill()

  const { page } = await app.open()
  await page.goto('http://ruvo.localhost/messages')
  await page.getByRole('button', { name: 'Doppelte Punkte' }).first().waitFor()
  await expect.poll(() => page.getByRole('button', { name: 'Deine Punkte verfallen' }).count()).toBe(0)
})
