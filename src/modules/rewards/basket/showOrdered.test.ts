import { expect, test, vi } from 'vitest'
import { PreferencesService } from '../../../core/device/storage'
import { showErrorDialog } from '../../../core/dialogs/dialogs'
import { UnclearOutcomeException } from '../../../core/errors'
import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { VyrAuthorizationService } from '../../../core/session'
import { showOrdered } from './showOrdered'

vi.mock('../../../core/dialogs/dialogs', () => ({ showErrorDialog: vi.fn() }))

test('whose session ends before his order shows reads at the log-in that it may be placed', async () => {
  const session = { isAuthorized: true }
  const pushNamed = async () => {
    session.isAuthorized = false
  }
  services.lazy<unknown>(VyrAuthorizationService, () => session)
  services.lazy<unknown>(NavigationService, () => ({ openFirst: async () => undefined, pushNamed }))
  services.lazy<unknown>(PreferencesService, () => ({ get: async () => null }))
  await showOrdered(null, true)
  expect(showErrorDialog).toHaveBeenCalledWith(expect.any(UnclearOutcomeException))
})
