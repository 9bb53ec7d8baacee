import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { desk, logIn, phones } from './phone'

const phone = phones()

/** Everything that the page's origin keeps, as one text. */
const stored = (page: Page) =>
  page.evaluate(async () => {
    const texts: string[] = [JSON.stringify(localStorage), JSON.stringify(sessionStorage)]
    const say = (value: unknown): string => {
      if (value instanceof ArrayBuffer || ArrayBuffer.isView(value)) return new TextDecoder().decode(value)
      return typeof value === 'object' && value ? Object.values(value).map(say).join(' ') : String(value)
    }
    for (const { name } of await indexedDB.databases()) {
      const database = await new Promise<IDBDatabase>((resolve, reject) => {
        const opening = indexedDB.open(name!)
        opening.onsuccess = () => resolve(opening.result)
        opening.onerror = () => reject(opening.error)
      })
      for (const store of database.objectStoreNames) {
        const all = database.transaction(store).objectStore(store).getAll()
        await new Promise((resolve) => {
          all.onsuccess = resolve
        })
        texts.push(...all.result.map(say))
      }
      database.close()
    }
    for (const name of await caches.keys())
      for (const request of await (await caches.open(name)).keys()) texts.push(request.url)
    return texts.join('\n')
  })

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
