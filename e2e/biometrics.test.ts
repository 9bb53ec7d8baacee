import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { address, logIn, phones, rested, showTab } from './phone'
import { playShell } from './shell'

const newPhone = phones()
const storage = 'com.quorvan.biometric_storage.plugin'

async function logOut(page: Page) {
  await showTab(page, 'Mehr')
  await page.getByText('Ausloggen').click()
  await page.getByRole('dialog').getByRole('button', { name: 'Ausloggen' }).click()
  await page.getByLabel('E-Mail').waitFor()
}

test('a finger opens the account of the member who saved it, and never that of the one before him', async () => {
  let saved: string | null = null
  const page = await newPhone()
  await playShell(page.context(), address, {
    'BiometricAuthNative.checkBiometry': () => ({ biometryTypes: [3], deviceIsSecure: true }),
    [`${storage}.canAuthenticate`]: () => ({ value: 'Success' }),
    [`${storage}.read`]: () => ({ value: saved }),
    [`${storage}.write`]: ({ content }) => {
      saved = String(content)
    },
    [`${storage}.delete`]: () => {
      saved = null
    },
  })
  await page.goto(address)
  await logIn(page)
  await page.getByText('Hallo Erika').first().waitFor()
  await logOut(page)

  await page.goBack()
  await rested(page)
  await page.getByRole('button', { name: 'Einloggen' }).click()
  const finger = page.getByRole('button', { name: 'Gesicht oder Fingerabdruck' })
  await finger.click()
  await page.getByText('Hallo Erika').first().waitFor()
  await logOut(page)

  // Max doesn't want it.
  await page.getByLabel('E-Mail').fill('max.mustermann@example.com')
  await rested(page)
  await page.getByRole('button', { name: 'Weiter' }).click()
  await page.getByLabel('Passwort', { exact: true }).fill('Ruvo-Extras-1')
  await page.getByRole('switch').uncheck()
  await rested(page)
  await page.getByRole('button', { name: 'Einloggen' }).click()
  await page.getByText('Hallo Max').first().waitFor()
  await logOut(page)
  await page.goBack()
  await rested(page)
  await page.getByRole('button', { name: 'Einloggen' }).click()
  await page.getByRole('button', { name: 'E-Mail' }).waitFor()
  await page.waitForTimeout(300)
  expect(await finger.count()).toBe(0)
  expect(saved).toBeNull()
}, 60_000)
