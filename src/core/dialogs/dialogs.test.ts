import { expect, test, vi } from 'vitest'
import { NavigationService } from '../navigation/navigationService'
import { NoConnectionException, RequestCancelledException } from '../network/errors'
import { services } from '../services'
import { showErrorDialog } from './dialogs'

test('whoever has left hears nothing of the calls that ended with it', async () => {
  const showSheet = vi.fn(async () => undefined)
  services.lazy(NavigationService, () => ({ showSheet }) as unknown as NavigationService)
  await showErrorDialog(new RequestCancelledException('The member has left meanwhile'))
  expect(showSheet).not.toHaveBeenCalled()
  await showErrorDialog(new NoConnectionException('No connection'))
  expect(showSheet).toHaveBeenCalledTimes(1)
})
