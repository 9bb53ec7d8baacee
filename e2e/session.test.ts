import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { desk, logIn, phones, showTab } from './phone'

const phone = phones()

test('two windows of a browser have one session, and start anew when somebody else logs in', async () => {
  const first = await phone.loggedIn()
  await first.getByText('Hallo Erika').first().waitFor()
  const second = await first.context().newPage()
  await second.goto(first.url())
  await second.getByText('Hallo Erika').first().waitFor()

  // Both start with the old token. Home's calls must have gone by then: a page that is left while it renews the session
  // loses it, as the back end has taken the old token and nobody reads the new one.
  const home = first.url()
  for (const page of [first, second]) await page.goto('about:blank')
  await desk('expire/token')
  const asMember = (page: Page) =>
    page.waitForResponse((answer) => answer.url().endsWith('/ws/rest/me') && answer.status() === 200)
  await Promise.all([first, second].flatMap((page) => [asMember(page), page.goto(home)]))
  for (const page of [first, second]) await page.getByText('Hallo Erika').first().waitFor()

  await showTab(first, 'Mehr')
  await first.getByRole('button', { name: 'Ausloggen' }).click()
  await first.getByRole('dialog').getByRole('button', { name: 'Ausloggen' }).click()
  await logIn(second, 'max.mustermann@example.com')
  for (const page of [second, first]) await page.getByText('Hallo Max').first().waitFor()
  expect(await first.getByText('Erika').count()).toBe(0)
})

test('two windows stay logged in when the new session takes long to come', async () => {
  const first = await phone.loggedIn()
  await first.getByText('Hallo Erika').first().waitFor()
  const second = await first.context().newPage()
  await second.goto(first.url())
  await second.getByText('Hallo Erika').first().waitFor()
  await first.context().route(/refresh-token/, async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 17_000))
    await route.continue()
  })
  await desk('expire/token')
  for (const page of [first, second]) await page.goto('/invitations/invitations')
  for (const page of [first, second]) await page.getByText('Jonas Albrecht').waitFor({ timeout: 60_000 })
})

test('a log-out leaves nothing readable in the browser’s caches', async () => {
  const page = await phone.loggedIn()
  const asked = new Set<string>()
  page.on('response', (answer) => {
    const isOfMember = answer.request().method() === 'GET' && /\/me\b/.test(answer.url())
    if (isOfMember) asked.add(answer.url())
  })
  const hasPictures = () => page.evaluate(() => caches.has('html_images'))
  await page.goto('/pages/about')
  await page.getByAltText('Eine Ruvo Station').waitFor()
  await expect.poll(hasPictures).toBe(true)
  await page.goto('/member-profile')
  await page.getByRole('button', { name: 'Ausloggen' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Ausloggen' }).click()
  await page.getByLabel('E-Mail').waitFor()
  await expect.poll(hasPictures).toBe(false)
  expect([...asked]).toContainEqual(expect.stringMatching(/\/me$/))
  const left = await page.evaluate(
    async (addresses) => {
      const stored = (address: string) => fetch(address, { cache: 'only-if-cached', mode: 'same-origin' })
      const answers = await Promise.all(addresses.map((address) => stored(address).catch(() => null)))
      return answers.flatMap((answer) => (answer?.ok ? answer.url : []))
    },
    [...asked],
  )
  expect(left).toEqual([])
})

test('a member whose session ends at a tap reads that he has to log in again, and of no other trouble', async () => {
  const page = await phone.loggedIn()
  await page.goto('/settings')
  const news = page.getByRole('switch', { name: 'Neuigkeiten' })
  await news.waitFor()
  await page.waitForLoadState('networkidle')
  await desk('expire/session')
  await news.click()
  await page.getByText('Bitte logge dich neu ein').waitFor()
  await page.waitForLoadState('networkidle')
  expect(await page.getByRole('dialog').count()).toBe(0)
})
