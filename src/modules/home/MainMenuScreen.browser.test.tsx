import { BehaviorSubject, defer, of, throwError } from 'rxjs'
import { expect, test } from 'vitest'
import { NetworkConnectivityService } from '../../core/device/connectivity'
import { NoConnectionException } from '../../core/errors'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { CustomerService } from '../customer/customerService'
import { MainMenuScreenModel } from './MainMenuScreen'

test('only the menu that needs the member’s record waits for it, and comes with the network', async () => {
  const online = new BehaviorSubject(false)
  const watchCustomer = () =>
    defer(() => (online.value ? of(null) : throwError(() => new NoConnectionException('No connection'))))
  services.lazy(CustomerService, () => ({ watchCustomer }) as unknown as CustomerService)
  services.lazy(VyrAuthorizationService, () => ({ isAuthorized: true }) as VyrAuthorizationService)
  services.lazy(NavigationService, () => ({ stepped() {}, prepare: async () => {} }) as unknown as NavigationService)
  services.lazy(
    NetworkConnectivityService,
    () => ({ watchConnectivity: () => online }) as unknown as NetworkConnectivityService,
  )
  const [brand, platform] = [true, false].map((needsMember) => new MainMenuScreenModel(undefined, needsMember))
  const errors = () => [brand!.error, platform!.error]
  brand!.begin()
  platform!.begin()
  expect(errors()).toEqual([expect.any(NoConnectionException), null])
  online.next(true)
  expect(errors()).toEqual([null, null])
  brand!.dispose()
  platform!.dispose()
})
