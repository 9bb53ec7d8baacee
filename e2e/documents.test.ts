import { expect, test } from 'vitest'
import { address, phones, rested } from './phone'

const phone = phones()

test('a changed page shows at the next visit, and the last one without a network', async () => {
  const page = await phone()
  const publish = (content: string) =>
    page.route('**/pages/alias/terms*', (route) => route.fulfill({ json: { alias: 'terms', name: 'AGB', content } }))
  await publish('<p>Gültig ab Januar</p>')
  await page.goto(`${address}pages/terms`)
  // A new phone first asks whether the app may be measured.
  await rested(page)
  await page.getByRole('button', { name: 'Weiter' }).click()
  await page.getByText('Gültig ab Januar').waitFor()
  await publish('<p>Gültig ab Februar</p>')
  await page.goto(`${address}pages/terms`)
  await page.getByText('Gültig ab Februar').waitFor()
  await page.route('**/pages/alias/**', (route) => route.abort())
  await page.goto(`${address}pages/terms`)
  await page.getByText('Gültig ab Februar').waitFor()
})

test('a document that is another page of the app opens as that page', async () => {
  const page = await phone.loggedIn()
  await page.route('**/parameters?key=PRIVACY_POLICY_URL*', (route) =>
    route.fulfill({ json: [{ key: 'PRIVACY_POLICY_URL', value: 'https://www.ruvo.example/faqs/faq' }] }),
  )
  await page.goto('/settings')
  await page.getByRole('button', { name: 'Datenschutz' }).click()
  await page.getByRole('heading', { name: 'FAQs' }).waitFor()
  await rested(page)
  await page.getByRole('button', { name: 'Zurück' }).click()
  await page.getByRole('button', { name: 'Datenschutz' }).waitFor()
})

test('links lead on inside a page of another site, and the way back past all of them', async () => {
  const page = await phone()
  const site = 'https://datenschutz.example/'
  await page.route('**/parameters?key=PRIVACY_POLICY_URL*', (route) =>
    route.fulfill({ json: [{ key: 'PRIVACY_POLICY_URL', value: site }] }),
  )
  await page.route(`${site}**`, (route) =>
    route.fulfill({ contentType: 'text/html', body: `${route.request().url()} <a href="/more">Mehr</a>` }),
  )
  await page.goto(`${address}settings`)
  await rested(page)
  await page.getByRole('button', { name: 'Weiter' }).click()
  await page.getByRole('button', { name: 'Datenschutz' }).click()
  const inside = page.frameLocator('iframe')
  await inside.getByText('Mehr').click()
  await inside.getByText(`${site}more`).waitFor()
  await inside.getByText('Mehr').click()
  await page.getByRole('button', { name: 'Im Browser öffnen' }).waitFor()
  await page.getByRole('button', { name: 'Zurück' }).click()
  await page.getByRole('button', { name: 'Datenschutz' }).waitFor()
  await expect.poll(() => page.evaluate(() => history.state.depth)).toBe(1)
  await page.goBack()
  await page.getByRole('button', { name: 'Datenschutz' }).waitFor({ state: 'detached' })
})

test('questions that were open before are there without a network, and found by what their answers say', async () => {
  const page = await phone.loggedIn()
  await page.goto('/faqs/faq')
  await page.getByRole('button', { name: 'Punkte', exact: true }).waitFor()
  await page.route('**/faqs/**', (route) => (route.request().isNavigationRequest() ? route.continue() : route.abort()))
  await page.reload()
  await page.goto('/faqs/faq')
  await page.getByRole('button', { name: 'Punkte', exact: true }).click()
  await page.getByRole('button', { name: 'Wann verfallen meine Punkte?' }).waitFor()
  await page.getByRole('button', { name: 'Suche' }).click()
  await page.getByRole('searchbox').fill('nach 36 MONATEN')
  const top = page.locator('[data-state=top]')
  await top.getByRole('button', { name: 'Wann verfallen meine Punkte?' }).click()
  await top.getByText('immer zum Monatsende').waitFor()
})
