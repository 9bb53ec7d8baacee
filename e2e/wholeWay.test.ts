import { expect, test } from 'vitest'
import { desk, logIn, phones, stored } from './phone'

const phone = phones()

const secrets = ['Mustermann', 'erika.mustermann', '7046000012345678', 'access.100234', '+4915112345678']

test('from the first question through the log-in and a restart to the log-out, and nobody can read who was here', async () => {
  const page = await phone()
  await logIn(page)
  await page.getByText('Hallo Erika').first().waitFor()
  for (const secret of secrets) expect(await stored(page)).not.toContain(secret)

  await desk('network/none')
  await page.reload()
  await page.getByText('Hallo Erika').first().waitFor()
  await page.getByText('2.480').first().waitFor()
  await desk('network/good')

  await page.getByRole('navigation').getByText('Mehr', { exact: true }).click()
  await page.getByText('Ausloggen').click()
  await page.getByRole('dialog').getByRole('button', { name: 'Ausloggen' }).click()
  await page.getByText('Willkommen!').waitFor()
  for (const secret of secrets) expect(await stored(page)).not.toContain(secret)
  await page.reload()
  await page.getByRole('button', { name: 'Registrieren' }).waitFor()
})
