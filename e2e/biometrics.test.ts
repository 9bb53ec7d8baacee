import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { address, logIn, phones, rested, showTab } from './phone'
import { playShell } from './shell'

const newPhone = phones()
const plugin = 'com.quorvan.biometric_storage.plugin'

async function logOut(page: Page) {
  await showTab(page, 'Mehr')
  await page.getByText('Ausloggen').click()
  await page.getByRole('dialog').getByRole('button', { name: 'Ausloggen' }).click()
  await page.getByLabel('E-Mail').waitFor()
}

/** And what it keeps behind the finger. */
async function phoneWithFinger() {
  const storage = { saved: null as string | null }
  const page = await newPhone()
  await playShell(page.context(), address, {
    'BiometricAuthNative.checkBiometry': () => ({ biometryTypes: [3], deviceIsSecure: true }),
    [`${plugin}.canAuthenticate`]: () => ({ value: 'Success' }),
    [`${plugin}.read`]: () => ({ value: storage.saved }),
    [`${plugin}.write`]: ({ content }) => {
      storage.saved = String(content)
    },
    [`${plugin}.delete`]: () => {
      storage.saved = null
    },
  })
  await page.goto(address)
  return { page, storage }
}

test('a finger opens the account of the member who saved it, and never that of the one before him', async () => {
  const { page, storage } = await phoneWithFinger()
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
  expect(storage.saved).toBeNull()
})

test('a finger that holds an old password tries it once, and is offered no more', async () => {
  const { page, storage } = await phoneWithFinger()
  await logIn(page)
  await page.getByText('Hallo Erika').first().waitFor()
  await logOut(page)
  storage.saved = storage.saved!.replace('Ruvo-Extras-1', 'Sommer-Reifen-26')
  await page.goBack()
  await rested(page)
  await page.getByRole('button', { name: 'Einloggen' }).click()
  const finger = page.getByRole('button', { name: 'Gesicht oder Fingerabdruck' })
  await finger.click()
  await page.getByText('Anmeldung nicht möglich!').waitFor()
  await rested(page)
  await page.getByRole('button', { name: 'Schließen' }).last().click()
  await expect.poll(() => finger.count()).toBe(0)
  expect(storage.saved).toBeNull()
})
