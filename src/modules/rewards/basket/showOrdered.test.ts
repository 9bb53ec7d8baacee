/*
 * Checks that `showOrdered` still warns the member when his session ends just after a paid order
 * was shown, and that it stays silent until then.
 */
import { BehaviorSubject } from 'rxjs'
import { expect, test, vi } from 'vitest'
import { PreferencesService } from '../../../core/device/storage'
import { showErrorDialog } from '../../../core/dialogs/dialogs'
import { UnclearOutcomeException } from '../../../core/errors'
import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { VyrAuthorizationService } from '../../../core/session'
import { showOrdered } from './showOrdered'

vi.mock('../../../core/dialogs/dialogs', () => ({ showErrorDialog: vi.fn() }))

test('whose session ends before he has read that his order is placed reads at the log-in that it may be', async () => {
  // Subscribing yields true at once, which the filter drops; only the later false opens the
  // dialog.
  const changes = new BehaviorSubject(true)
  services.lazy<unknown>(VyrAuthorizationService, () => ({ changes }))
  services.lazy<unknown>(NavigationService, () => ({ openFirst: async () => {}, pushNamed: async () => {} }))
  // Without a note the compared id is undefined, not null, so nothing is written and `set` isn't
  // needed.
  services.lazy<unknown>(PreferencesService, () => ({ get: async () => null }))
  await showOrdered(null, true)
  expect(showErrorDialog).not.toHaveBeenCalled()
  changes.next(false)
  expect(showErrorDialog).toHaveBeenCalledWith(expect.any(UnclearOutcomeException))
})
