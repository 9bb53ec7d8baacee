import { createRoot } from 'react-dom/client'
import { expect, test } from 'vitest'
import { Picture } from './Picture'

test('where a picture didn’t come, the next one shows all the same', async () => {
  const root = createRoot(document.body.appendChild(document.createElement('div')))
  root.render(<Picture name="core/error_small" eager />)
  await expect.poll(() => document.querySelector('img')?.complete).toBe(true)
  const image = document.querySelector('img')!
  image.dispatchEvent(new Event('error'))
  expect(getComputedStyle(image).visibility).toBe('hidden')
  root.render(<Picture name="core/success_small" eager />)
  await expect.poll(() => getComputedStyle(image).visibility).toBe('visible')
  root.unmount()
})
