import { expect, test } from 'vitest'
import { desk, logIn, phones, showTab } from './phone'

const phone = phones()

test('two windows of a browser have one session, and start anew when somebody else logs in', async () => {
  const first = await phone.loggedIn()
  await first.getByText('Hallo Erika').first().waitFor()
  const second = await first.context().newPage()
  await second.goto(first.url())
  await second.getByText('Hallo Erika').first().waitFor()

  await desk('expire/token')
  for (const page of [first, second]) await showTab(page, 'Gewinnspiele')
  for (const page of [first, second]) await page.reload()
  for (const page of [first, second]) {
    await showTab(page, 'Startseite')
    await page.getByText('Hallo Erika').first().waitFor()
  }

  await showTab(first, 'Mehr')
  await first.getByRole('button', { name: 'Ausloggen' }).click()
  await first.getByRole('dialog').getByRole('button', { name: 'Ausloggen' }).click()
  await logIn(second, 'max.mustermann@example.com')
  for (const page of [second, first]) await page.getByText('Hallo Max').first().waitFor()
  expect(await first.getByText('Erika').count()).toBe(0)
}, 60_000)
