import { expect, test } from 'vitest'
import { address, logIn, phones, rested, showTab } from './phone'

const phone = phones()
const reported = async () => {
  const { reports } = await (await fetch(`${address}desk/state`)).json()
  return new Set((reports as { what: string }[]).map(({ what }) => what))
}

test('whoever allows nothing is not followed, whatever he does', async () => {
  const page = await phone()
  const sent: string[] = []
  page.on('request', (request) => request.url().includes('/outside/reports') && sent.push(request.url()))
  await logIn(page)
  await showTab(page, 'Coupons')
  await page.getByRole('button', { name: '2 Cookies' }).click()
  // Reports of a second go together.
  await page.waitForTimeout(1500)
  expect(sent).toEqual([])
})

test('whoever allows it is followed from then on', async () => {
  const page = await phone()
  const questions = page.getByRole('switch')
  await questions.first().waitFor()
  for (const question of await questions.all()) await question.click()
  await rested(page)
  await page.getByRole('button', { name: 'Weiter' }).click()
  await page.getByRole('button', { name: 'Überspringen' }).click()
  await expect.poll(reported).toContain('analytics')
})
