import { expect, test } from 'vitest'
import { address, desk, logIn, logInToPlatform, phones, rested, showTab, top } from './phone'
import { playShell } from './shell'

const newPhone = phones()

test('in the shell the phone sends the requests, renews the session, brings links and leads back and out', async () => {
  const page = await newPhone()
  const { asked, tell, network } = await playShell(page.context(), address)
  await page.goto(address)
  await logIn(page)
  await page.getByRole('navigation').waitFor()
  // What an earlier generation of the app has left.
  expect(asked).toContain('com.quorvan.app_info.plugin.forgetEarlierApp')

  // While the app runs, it could be ended between using the refresh token and storing the next one.
  await page.goto('about:blank')
  await desk('expire/token')
  await page.goto(address)
  await showTab(page, 'Coupons')
  await page.getByRole('button', { name: '2 Cookies' }).waitFor()
  await expect.poll(() => asked).toContain('com.quorvan.token_refresh.plugin.refreshToken')

  await page.getByRole('button', { name: '2 Cookies' }).click()
  network.failure = 'UnknownHostException'
  await rested(page)
  await page.getByRole('button', { name: 'Aktivieren', exact: true }).click()
  await page.getByText('Bitte versuch es später noch einmal').waitFor()
  network.failure = undefined
  await page.getByRole('button', { name: 'Schließen' }).click()
  await tell(page, 'backButton', { canGoBack: true })
  await page.getByRole('button', { name: 'Aktivieren', exact: true }).waitFor({ state: 'detached' })

  await tell(page, 'appUrlOpen', { url: 'https://www.ruvo.example/coupons-and-vouchers/1002341' })
  const coupon = page.locator(':not([inert]) > main').getByText('Profiltiefe')
  await coupon.waitFor()
  await tell(page, 'backButton', { canGoBack: true })
  await coupon.waitFor({ state: 'detached' })
  expect(asked).not.toContain('App.minimizeApp')
  await tell(page, 'backButton', { canGoBack: false })
  await expect.poll(() => asked).toContain('App.minimizeApp')
})

test("in the shell the phone renews a session of the platform's edition at the platform, with a form", async () => {
  await desk('edition/platform')
  const page = await newPhone()
  const { asked } = await playShell(page.context(), address)
  await page.goto(address)
  await logInToPlatform(page)
  await page.getByText('Hallo Erika').waitFor()

  await page.goto('about:blank')
  await desk('expire/token')
  await page.goto(address)
  await showTab(page, 'Coupons')
  await top(page).getByRole('button', { name: '2 Cookies' }).waitFor()
  await expect.poll(() => asked).toContain('com.quorvan.token_refresh.plugin.refreshToken')
})
