import { Subject } from 'rxjs'
import { expect, test, vi } from 'vitest'
import { AppUpdateConfig } from '../../core/configuration'
import type { AppStore } from '../../core/device/appStore'
import type { Phone } from '../../core/device/phone'
import { ParametersService } from '../../core/reference/parametersService'
import { services } from '../../core/services'
import { snackbars } from '../../core/ui/screens/snackbar'
import { type AppUpdateInfo, AppUpdateService } from './appUpdate'

const store = {
  hasUpdate: vi.fn(async () => true),
  updateNow: vi.fn(),
  fetchUpdate: vi.fn(async () => true),
  installUpdate: vi.fn(),
  requestReview: vi.fn(),
}

function open(minimum: number | null, enabled = true, more: Partial<AppStore> = {}) {
  vi.clearAllMocks()
  services.lazy(AppUpdateConfig, () => new AppUpdateConfig({ enabled }))
  services.lazy<unknown>(ParametersService, () => ({ get: async () => minimum }))
  const lifecycle = new Subject<'paused' | 'resumed'>()
  const updates = new AppUpdateService({
    store: { ...store, ...more },
    lifecycle,
    app: async () => ({ build: '41' }),
  } as unknown as Phone)
  const found: (AppUpdateInfo | null)[] = []
  updates.availableUpdates.subscribe((info) => found.push(info))
  return { updates, found, lifecycle }
}

test.each([
  ['is too old', 42, true, [{ required: true }], 1],
  ['is the oldest that may go on', 41, true, [{ required: false }], 0],
  ['has no minimum to meet', null, true, [null], 0],
  ['is not to be checked', 42, false, [null], 0],
])('a build that %s', async (_, minimum, enabled, expected, forced) => {
  const { updates, found } = open(minimum, enabled)
  await updates.checkForUpdate()
  expect(found).toEqual(expected)
  expect(store.updateNow).toHaveBeenCalledTimes(forced)
})

test('a build for testers offers its newer one to those who have logged in', async () => {
  let signedIn = false
  const testers = {
    isRequired: async () => true,
    isSignedIn: async () => signedIn,
    signIn: async () => {
      signedIn = true
    },
    signOut: async () => {
      signedIn = false
    },
  }
  const { updates, found } = open(1, true, { testers })
  await updates.checkForUpdate()
  await updates.testerSignIn()
  await expect.poll(() => found).toEqual([null, { required: false }])
  await updates.testerSignOut()
  await expect.poll(() => found.at(-1)).toBeNull()
  testers.signIn = () => Promise.reject(new Error('Offline'))
  await expect(updates.testerSignIn()).rejects.toThrow('Offline')
})

test('the member fetches the newer app while he goes on, and installs it when he likes', async () => {
  const { updates, lifecycle } = open(1)
  await expect(updates.performOptionalUpdate()).rejects.toThrow('App update info is missing!')
  updates.start()
  lifecycle.next('resumed')
  await expect.poll(() => store.hasUpdate).toHaveBeenCalledTimes(2)
  await vi.waitFor(() => updates.performOptionalUpdate())
  expect(store.installUpdate).not.toHaveBeenCalled()
  snackbars.value[0]!.button!.run()
  expect(store.installUpdate).toHaveBeenCalledOnce()
})
