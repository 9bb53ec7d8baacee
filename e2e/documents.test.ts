import { test } from 'vitest'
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
