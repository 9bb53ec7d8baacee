import { expect, test, vi } from 'vitest'
import { NoConnectionException, RequestCancelledException } from '../errors'
import { NavigationService } from '../navigation/navigationService'
import { services } from '../services'
import { showErrorDialog } from './dialogs'

test('whoever has left hears nothing of the calls that ended with it, and who has no network hears it once', async () => {
  const showSheet = vi.fn(async () => undefined)
  services.lazy(NavigationService, () => ({ showSheet }) as unknown as NavigationService)
  await showErrorDialog(new RequestCancelledException('The member has left meanwhile'))
  expect(showSheet).not.toHaveBeenCalled()
  const missing = () => showErrorDialog(new NoConnectionException('No connection'))
  await Promise.all([missing(), missing()])
  expect(showSheet, 'one word about the missing network').toHaveBeenCalledTimes(1)
  await missing()
  expect(showSheet).toHaveBeenCalledTimes(2)
})
