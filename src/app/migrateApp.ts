import { AppConfig } from '../core/configuration'
import { logger } from '../core/device/logger'
import { Phone } from '../core/device/phone'
import { PreferencesService } from '../core/device/storage'
import { AppException } from '../core/errors'
import { services } from '../core/services'

export class AppMigrationError extends AppException {}

const log = logger('AppMigrationService')

/** Installed over an earlier generation of the programme's app, this one inherits nothing of it. Once. */
export async function migrateApp() {
  const preferences = services.get(PreferencesService)
  if (!services.get(AppConfig).appMigrationEnabled || (await preferences.get('AppMigrationCompleted'))) return
  try {
    await services.get(Phone).forgetEarlierApp()
    await preferences.set('AppMigrationCompleted', true)
  } catch (cause) {
    log.severe('App migration error', cause)
    throw new AppMigrationError('App migration failed', { cause, reportable: true })
  }
}
