import { createRoot } from 'react-dom/client'
import { expect, test } from 'vitest'
import { PrivacyScreenService } from '../../device/privacyScreen'
import { services } from '../../services'
import { SecretField } from '../fields/field'
import { PasswordField } from '../fields/PasswordField'
import { IsShown } from './isShown'

test('a password stays hidden outside the app while any page shows one', async () => {
  const hidden: boolean[] = []
  services.lazy(PrivacyScreenService, () => new PrivacyScreenService({ hideContent: async (on) => !!hidden.push(on) }))
  const root = createRoot(document.body.appendChild(document.createElement('div')))
  const show = (...pages: boolean[]) =>
    root.render(
      pages.map((isShown, page) => (
        <IsShown key={String(page)} value={isShown}>
          <PasswordField label="Passwort" autoComplete="off" field={new SecretField('')} />
        </IsShown>
      )),
    )
  show(true, true)
  await expect.poll(() => hidden).toEqual([true])
  show(true)
  show(false)
  await expect.poll(() => hidden).toEqual([true, false])
  root.unmount()
  expect(hidden).toEqual([true, false])
})
