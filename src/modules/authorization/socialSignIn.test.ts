import { Subject } from 'rxjs'
import { expect, test, vi } from 'vitest'
import { LauncherService } from '../../core/device/launcher'
import { LinkSource } from '../../core/device/links'
import { ParametersService } from '../../core/reference/parametersService'
import { services } from '../../core/services'
import { codeOf, MissingCustomerDataException, SocialSignInException, signInAt, socialProviders } from './socialSignIn'

const links = new Subject<string>()
const launchUrl = vi.fn(async (_: URL) => true)
services.lazy(LinkSource, () => ({ links }) as LinkSource)
services.lazy(LauncherService, () => ({ launchUrl, closeInAppBrowser: async () => {} }) as unknown as LauncherService)
services.lazy(
  ParametersService,
  () =>
    ({
      get: async () => 'https://login.example/oauth?redirect_uri=ruvo%3A%2F%2Flogin%2Fback&state=known',
    }) as unknown as ParametersService,
)

test('only the answer to this very sign-in counts', async () => {
  const answer = signInAt(socialProviders[0]!, new Subject())
  await expect.poll(() => launchUrl).toHaveBeenCalled()
  const state = launchUrl.mock.calls[0]![0].searchParams.get('state')
  expect(state).toBeTruthy()
  links.next(`ruvo://login/back?code=stolen`)
  links.next(`ruvo://login/back?code=stolen&state=known`)
  links.next(`ruvo://login/back/further?code=stolen&state=${state}`)
  links.next(`ruvo://elsewhere/back?code=stolen&state=${state}`)
  links.next(`https://login/back?code=stolen&state=${state}`)
  links.next(`ruvo://login/back?code=mine&state=${state}`)
  expect((await answer)?.get('code')).toBe('mine')
})

test('a login page that can’t open keeps nobody waiting', async () => {
  launchUrl.mockResolvedValueOnce(false)
  await expect(signInAt(socialProviders[0]!, new Subject())).rejects.toThrow(SocialSignInException)
})

test.each([
  ['code=mine&error=server_error', 'mine'],
  ['error=access_denied', null],
  ['', null],
])('an answer with "%s" means %s', (answer, code) => expect(codeOf(new URLSearchParams(answer))).toBe(code))

test.each([
  ['error=invalid_request&error_description=attributes required: [name]', MissingCustomerDataException, 'name'],
  ['error=server_error&error_description=Gerade gestört.', SocialSignInException, 'Gerade gestört.'],
  ['error=server_error', SocialSignInException, 'server_error'],
  ['error=invalid_request', SocialSignInException, 'Etwas ist schiefgelaufen'],
  ['error=anything&error_description=nonsense', SocialSignInException, 'Etwas ist schiefgelaufen'],
])('an answer with "%s" fails', (answer, kind, text) => {
  const read = () => codeOf(new URLSearchParams(answer))
  expect(read).toThrow(kind)
  expect(read).toThrow(text)
})
