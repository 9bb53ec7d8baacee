import { expect, test } from 'vitest'
import { returnsLink } from '../returnsLink'
import { browserView } from './browserView'

test('a page that a partner sends back hands its link to the app that opened it', async () => {
  const links: string[] = []
  const subscription = browserView.links.subscribe((link) => links.push(link))
  links.length = 0
  const back = new URL('./browserView.fixture.html?code=42', import.meta.url).href
  expect(browserView.open(back)).toBe(true)
  await expect.poll(() => links).toEqual([back])
  expect(returnsLink()).toBe(false)
  subscription.unsubscribe()
})
