import { expect, test } from 'vitest'
import { address, holdBack, phones, tap } from './phone'
import { choosePoints, purchases, success } from './pointsPurchase'

const phone = phones()

test.each([
  ['while the bank asks', '•••• 3220', 'payments.bank'],
  ['before it is decided', '•••• 4242', ''],
])('killed %s, the app says at its next start what has become of the payment', async (_, card, asks) => {
  const phoneOfErika = await phone.mortal()
  const { page, kill } = await phoneOfErika.open()
  const known = (await purchases()).length
  await choosePoints(page, card)
  const question = asks ? page.context().waitForEvent('page') : undefined
  const charged = page.waitForResponse(/\/charge$/)
  await tap(page, 'Punkte kaufen')
  await charged
  const bankPage = (await question)?.url()
  kill()
  if (bankPage) await fetch(`${bankPage.replace('http://ruvo.localhost/', address)}/yes`, { method: 'POST' })
  const again = await phoneOfErika.open()
  await again.page.getByText(success).waitFor()
  expect((await purchases()).length - known).toBe(1)
  again.kill()
})

test('killed before the back end has charged him, the app looks for it at its next start, and tells it once it is', async () => {
  const phoneOfErika = await phone.mortal()
  const { page, kill } = await phoneOfErika.open()
  const known = (await purchases()).length
  await choosePoints(page)
  const charge = await holdBack(page, /\/charge$/)
  await tap(page, 'Punkte kaufen')
  await charge.sent
  kill()
  const again = await phoneOfErika.open()
  await again.page.getByText('Wir sehen nach').waitFor()
  await charge.arrive()
  await again.page.getByText(success).waitFor()
  expect((await purchases()).length - known).toBe(1)
  again.kill()
})
