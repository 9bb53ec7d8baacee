import { expect, test } from 'vitest'
import { address, desk, logIn, phones, showTab } from './phone'
import { playShell } from './shell'

const newPhone = phones()

test('in the shell a member logs in, though the back ends allow no other web page, and the phone renews the session', async () => {
  const page = await newPhone()
  const asked = await playShell(page.context(), address)
  await page.goto(address)
  await logIn(page)
  await page.getByText('Hallo Erika').waitFor()

  await desk('expire/token')
  await page.reload()
  await showTab(page, 'Coupons')
  await page.getByRole('button', { name: '2 Cookies' }).waitFor()
  await expect.poll(() => asked).toContain('com.quorvan.token_refresh.plugin.refreshToken')
})
