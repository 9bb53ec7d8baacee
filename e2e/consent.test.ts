import { expect, test } from 'vitest'
import { address, logIn, phones, showTab } from './phone'

const phone = phones()
const reported = async () => {
  const { reports } = await (await fetch(`${address}desk/state`)).json()
  return new Set((reports as { what: string }[]).map(({ what }) => what))
}

test('whoever allows nothing is not followed; whoever allows it is, from then on', async () => {
  const silent = await phone()
  const sent: string[] = []
  silent.on('request', (request) => request.url().includes('/outside/reports') && sent.push(request.url()))
  await logIn(silent)
  await showTab(silent, 'Coupons')
  await silent.getByRole('button', { name: '2 Cookies' }).click()
  // Reports of a second go together.
  await silent.waitForTimeout(1500)
  expect(sent).toEqual([])

  const open = await phone()
  const questions = open.getByRole('switch')
  await questions.first().waitFor()
  for (const question of await questions.all()) await question.click()
  await open.getByRole('button', { name: 'Weiter' }).click()
  await open.getByRole('button', { name: 'Überspringen' }).click()
  await expect.poll(reported, { timeout: 10_000 }).toContain('analytics')
})
