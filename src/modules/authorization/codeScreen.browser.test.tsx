import { flushSync } from 'react-dom'
import { createRoot, type Root } from 'react-dom/client'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { OtpService, VyrAuthorizationService } from '../../core/session'
import { ScreenView } from '../../core/ui/screens/ScreenView'
import { snackbars } from '../../core/ui/screens/snackbar'
import { codeScreen } from './codeScreen'
import { OtpRequiredError, otp } from './oneTimeCode'

const required = (session: string) => new OtpRequiredError('OTP_REQUIRED', null, {}, { Session: session })
const action = vi.fn<() => Promise<unknown>>()
const close = vi.fn<(done?: boolean) => void>()
const codes = new OtpService()
const screen = codeScreen({ texts: 'ext.core.otp', message: () => 'ext.core.otp.message' })
let root: Root

beforeEach(() => {
  vi.resetAllMocks()
  snackbars.next([])
  services.lazy(OtpService, () => codes)
  services.lazy(NavigationService, () => ({}) as NavigationService)
  services.lazy(VyrAuthorizationService, () => ({ isAuthorized: true }) as VyrAuthorizationService)
  root = createRoot(document.body.appendChild(document.createElement('div')))
  const args = { action, error: required('first') }
  flushSync(() => root.render(<ScreenView route={otp} screen={screen as never} args={args} close={close} canGoBack />))
})
afterEach(() => root.unmount())

const resend = () => document.querySelector<HTMLElement>('[name=resend_button]')!.click()

test('another code belongs to another question', async () => {
  expect(codes.session).toBe('first')
  action.mockRejectedValueOnce(required('second'))
  resend()
  await expect.poll(() => codes.session).toBe('second')
  expect(close).not.toHaveBeenCalled()
})

test('when the answer to the right code was lost, the member is asked for the one that is on its way now', async () => {
  action.mockRejectedValueOnce(required('second'))
  await page.getByRole('textbox').fill('123456')
  await expect.poll(() => codes.session).toBe('second')
  await expect.element(page.getByRole('textbox')).toHaveValue('')
  await expect.element(page.getByRole('textbox')).toBeValid()
  expect(snackbars.value).toHaveLength(1)
  expect(close).not.toHaveBeenCalled()
})

test('when no code is asked for any more, the change is done', async () => {
  action.mockResolvedValueOnce({})
  resend()
  await expect.poll(() => close.mock.calls).toEqual([[true]])
})
