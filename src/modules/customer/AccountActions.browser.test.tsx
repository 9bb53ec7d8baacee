import { createRoot, type Root } from 'react-dom/client'
import { afterEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { DatabaseService } from '../../core/database/database'
import { PreferencesService } from '../../core/device/storage'
import { ApiException, NetworkTimeoutException } from '../../core/errors'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { LocalAuthorizationService } from '../authorization/localAuthorization'
import { UserSessionService } from '../authorization/userSessionService'
import { AccountActions } from './AccountActions'
import { CustomerBackend } from './customerBackend'

let root: Root
afterEach(() => root.unmount())

interface Case {
  sure?: boolean
  confirmed?: boolean
  failure?: Error
}

test.each<[string, Case, string[]]>([
  ['he thinks better of it', { sure: false }, []],
  ['the phone doesn’t know who is holding it', { confirmed: false }, []],
  ['the back end refuses', { failure: new ApiException('NOT_NOW', null, { details: { status: 400 } }) }, ['failed']],
  [
    'nobody hears whether it was done',
    { failure: new NetworkTimeoutException('No answer') },
    ['left without a trace', 'error'],
  ],
  ['all is well', {}, ['cleared', 'left without a trace', 'success']],
])('a member deletes his account, and %s', async (_, { sure = true, confirmed = true, failure }, expected) => {
  const happened: string[] = []
  const showSheet = async ({ name }: { name: string }) => (name === 'question' ? sure : happened.push(name))
  const clearData = async () => {
    if (failure) throw failure
    happened.push('cleared')
  }
  const logoutUser = async ({ clearBiometrics = false }) =>
    happened.push(clearBiometrics ? 'left without a trace' : 'left')
  services.lazy(NavigationService, () => ({ showSheet }) as unknown as NavigationService)
  services.lazy(LocalAuthorizationService, () => ({ confirm: async () => confirmed }) as LocalAuthorizationService)
  services.lazy(CustomerBackend, () => ({ clearData }) as unknown as CustomerBackend)
  services.lazy<unknown>(DatabaseService, () => ({ write: async () => {} }))
  services.lazy<unknown>(PreferencesService, () => ({ get: async () => null, set: async () => {} }))
  services.lazy(UserSessionService, () => ({ logoutUser }) as unknown as UserSessionService)

  let ended = false
  const act = (action: () => Promise<unknown>) =>
    action().then(
      () => (ended = true),
      () => happened.push('failed'),
    )
  root = createRoot(document.body.appendChild(document.createElement('div')))
  root.render(<AccountActions act={act} texts="customer.profile" farewell={() => ({ message: 'Bis bald' })} />)
  await page.getByRole('button', { name: 'Konto löschen' }).click()
  if (sure && expected[0] !== 'failed') await expect.poll(() => ended).toBe(true)
  await expect.poll(() => happened).toEqual(expected)
})
