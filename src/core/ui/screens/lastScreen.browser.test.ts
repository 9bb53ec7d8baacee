import { expect, test } from 'vitest'
import { browserKeychain } from '../../device/browser/browserStorage'
import { isLastScreenShown, keepLastScreen, leaveLastScreen, showLastScreen } from './lastScreen'

test('the last screen shows to the member whose it is, and to nobody else', async () => {
  const path = location.href
  history.replaceState(null, '', '/')
  const home = document.createElement('main')
  home.textContent = 'Hallo Erika'
  const logIn = (id: number) => browserKeychain.set('AuthorizationUser', JSON.stringify({ id }))
  await browserKeychain.set('DatabaseEncryptionKey', 'a'.repeat(40))
  await browserKeychain.set('AuthorizationToken', '{}')
  await logIn(1)
  await keepLastScreen(home, () => true)
  await showLastScreen()
  expect(isLastScreenShown()).toBe(true)
  leaveLastScreen(document.body)
  await logIn(2)
  await showLastScreen()
  expect(isLastScreenShown()).toBe(false)
  await browserKeychain.clear()
  history.replaceState(null, '', path)
})
