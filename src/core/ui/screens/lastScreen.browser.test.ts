import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { browserKeychain } from '../../device/browser/browserStorage'
import { isLastScreenShown, keepLastScreen, lastScreen, leaveLastScreen } from './lastScreen'
import { tapsAbout } from './tapsAbout'

const path = location.href
const logIn = (id: number) => browserKeychain.set('AuthorizationUser', JSON.stringify({ id }))
beforeEach(async () => {
  history.replaceState(null, '', '/')
  await browserKeychain.set('DatabaseEncryptionKey', 'a'.repeat(40))
  await browserKeychain.set('AuthorizationToken', '{}')
  await logIn(1)
})
afterEach(async () => {
  vi.restoreAllMocks()
  await browserKeychain.clear()
  history.replaceState(null, '', path)
})

test('the last screen shows to the member whose it is, and to nobody else', async () => {
  const home = document.createElement('main')
  home.textContent = 'Hallo Erika'
  await keepLastScreen(home, () => true)
  await lastScreen()
  expect(isLastScreenShown()).toBe(true)
  leaveLastScreen(document.body)
  await logIn(2)
  await lastScreen()
  expect(isLastScreenShown()).toBe(false)
})

/** Offers with a button each, all of the same name. Each version of the app has classes of its own. */
function listOf(codes: string, version: string) {
  const list = document.createElement('main')
  for (const code of codes) {
    const offer = document.createElement('article')
    offer.setAttribute('data-about', tapsAbout('Offer', code)['data-about'])
    offer.innerHTML = `<button class="${version}">Aktivieren</button>`
    list.append(offer)
  }
  return list
}

test.each([
  ['the same offer', 'CAB', 'A'],
  ['none when that has ended since', 'BC', ''],
])('a tap on the last screen goes to %s', async (_, now, activated) => {
  const attach = Element.prototype.attachShadow
  let view: ShadowRoot | undefined
  vi.spyOn(Element.prototype, 'attachShadow').mockImplementation(function (this: Element, options) {
    view = attach.call(this, options)
    return view
  })
  await keepLastScreen(listOf('ABC', 'old'), () => true)
  await lastScreen()
  view!.querySelector('button')!.click()
  const app = listOf(now, 'new')
  let tapped = ''
  app.addEventListener('click', ({ target }) => {
    tapped += now[[...app.querySelectorAll('button')].indexOf(target as HTMLButtonElement)]
  })
  leaveLastScreen(app)
  expect(tapped).toBe(activated)
})
