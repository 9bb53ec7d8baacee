import '../../../assets/out/theme.css'
import '../../core/ui/theme/base.css'
import { createRoot } from 'react-dom/client'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { registrationOptions } from '../../core/navigation/guestSheets'
import { ParametersService } from '../../core/reference/parametersService'
import { services } from '../../core/services'
import { SheetView } from '../../core/ui/screens/SheetView'
import { RegistrationOptionsSheet } from '../registration/RegistrationOptionsSheet'

test.each(['100%', '300%'])('with text at %s, a partner’s late button slips under no finger', async (size) => {
  document.documentElement.style.fontSize = size
  let answer = (_: unknown) => {}
  const loginPage = new Promise((resolve) => {
    answer = resolve
  })
  services.lazy<unknown>(ParametersService, () => ({ known: () => loginPage }))
  const root = createRoot(document.body.appendChild(document.createElement('div')))
  root.render(
    <SheetView
      kind={registrationOptions}
      sheet={RegistrationOptionsSheet.sheet as never}
      args={undefined}
      close={() => {}}
    />,
  )
  const other = page.getByRole('button', { name: 'Schnelle Registrierung' })
  await expect.element(other).toBeVisible()
  // The sheet itself is still on its way up.
  const height = () =>
    page.getByRole('dialog').element().getBoundingClientRect().bottom - other.element().getBoundingClientRect().bottom
  const before = height()
  answer('https://partner.example/login')
  await expect.element(page.getByRole('button', { name: 'Google' })).toBeVisible()
  expect(height()).toBeCloseTo(before)
  root.unmount()
  document.documentElement.style.fontSize = ''
})
