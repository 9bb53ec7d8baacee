import { expect, test } from 'vitest'
import { address, logIn, phones } from './phone'

const phone = phones()
const reports = async () =>
  ((await (await fetch(`${address}desk/state`)).json()) as { reports: { what: string }[] }).reports

test('a member who has allowed nothing is not followed; one who has allowed it is, from the start', async () => {
  const page = await phone()
  const sent: string[] = []
  page.on('request', (request) => request.url().includes('/outside/reports') && sent.push(request.url()))
  await logIn(page)
  await page.getByText('2 Cookies').click()
  // Reports of a second go together.
  await page.waitForTimeout(1500)
  expect(sent).toEqual([])

  await page.evaluate(
    () =>
      new Promise((resolve, reject) => {
        const opening = indexedDB.open('vyr_device')
        opening.onsuccess = () => {
          const writing = opening.result.transaction('preferences', 'readwrite')
          writing.objectStore('preferences').put('true', 'TrackingAnalytics')
          writing.oncomplete = resolve
          writing.onerror = reject
        }
      }),
  )
  await page.reload()
  const kinds = async () => new Set((await reports()).map(({ what }) => what))
  await expect.poll(kinds, { timeout: 10_000 }).toEqual(new Set(['analytics', 'performance']))
})
