import { createRoot, type Root } from 'react-dom/client'
import { afterEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { SecuritySwitch } from './SecuritySwitch'

let root: Root
afterEach(() => root.unmount())

const show = (held: { available: boolean; on: boolean }, write = vi.fn(async (_: boolean) => {})) => {
  const hint = 'customer.profile.security.local_authorization_not_available'
  root = createRoot(document.body.appendChild(document.createElement('div')))
  root.render(<SecuritySwitch setting={{ name: 'safe', hint, read: async () => held, write }}>Schutz</SecuritySwitch>)
  return { write, control: page.getByRole('switch') }
}

test('a switch shows what holds: a change that the member took back at the prompt flips it back', async () => {
  const { control, write } = show({ available: true, on: true })
  await expect.element(control).toBeChecked()
  await control.click()
  await expect.poll(() => write.mock.calls).toEqual([[false]])
  await expect.element(control).toBeChecked()
})

test('without what it needs it can not be switched, and says why', async () => {
  const { control } = show({ available: false, on: false })
  await expect.element(page.getByText('Ihr Gerät unterstützt keine lokale Autorisierung.')).toBeVisible()
  await expect.element(control).toBeDisabled()
})
