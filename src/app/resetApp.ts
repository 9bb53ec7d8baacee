import { DatabaseService } from '../core/database/database'
import { logger } from '../core/device/logger'
import { KeychainService, PreferencesService } from '../core/device/storage'
import { cancelAllResources } from '../core/network/resource'
import { services } from '../core/services'
import { forgetLastScreen } from '../core/ui/screens/showLastScreen'
import { AuthorizationService } from '../modules/authorization/authorizationService'
import { forgetBiometrics } from '../modules/authorization/forgetBiometrics'

const log = logger('AppResetService')

/**
 * Leaves nothing of the last member, as on a new phone. Each step stands by itself: what fails may be the very reason
 * why the app doesn't start.
 */
export async function resetApp() {
  const preferences = services.find(PreferencesService)
  // What an older app had left is gone already, and must not be looked for in what comes now.
  const migrated = await preferences?.get('AppMigrationCompleted').catch(() => null)
  const steps: Record<string, () => unknown> = {
    biometrics: () => services.find(KeychainService) && forgetBiometrics(),
    session: () => services.find(AuthorizationService)?.signOut({ revoke: false }),
    requests: cancelAllResources,
    database: () => services.find(DatabaseService)?.reset(),
    keychain: () => services.find(KeychainService)?.clear(),
    preferences: () => preferences?.clear(),
    files: async () => {
      for (const name of await caches.keys()) await caches.delete(name)
    },
    texts: () => localStorage.clear(),
    home: forgetLastScreen,
    pages: () => sessionStorage.clear(),
  }
  for (const [what, clear] of Object.entries(steps)) {
    try {
      await clear()
    } catch (error) {
      log.severe(`App reset ${what} error`, error)
    }
    log.fine(`App reset ${what} completed`)
  }
  if (migrated) await preferences?.set('AppMigrationCompleted', true).catch(() => undefined)
}
