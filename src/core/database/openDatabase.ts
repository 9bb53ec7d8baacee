import { AnalyticsService } from '../analytics'
import { logger } from '../device/logger'
import { KeychainService, PreferencesService } from '../device/storage'
import { services } from '../services'
import { DatabaseService } from './database'
import { DatabaseException } from './errors'

const version = 1
const entry = 'DatabaseEncryptionKey'
const alphabet = 'abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789!#$%&*+-=?@_'
const log = logger('DatabaseMigration')

/** `onKeyLost` hears of it when what was stored can't be read any more, before the database starts anew. */
export function openDatabase(onKeyLost = () => {}) {
  const key = Promise.all([databaseKey(), migrate()]).then(([stored]) => stored)
  return services.get(DatabaseService).init(key, () => {
    onKeyLost()
    return newDatabaseKey()
  })
}

/** The keychain's key; on the first start a new one. */
async function databaseKey() {
  let stored: string | null
  try {
    stored = await services.get(KeychainService).get(entry)
  } catch (error) {
    log.severe('Database encryption key read from secure storage failed', error)
    services.get(AnalyticsService).logEvent('database_encryption_key_read_failure')
    throw error
  }
  return stored || newDatabaseKey()
}

async function newDatabaseKey() {
  const key = generateDatabaseKey()
  await services.get(KeychainService).set(entry, key)
  return key
}

/** 40 characters, all equally likely. */
function generateDatabaseKey() {
  let key = ''
  while (key.length < 40) {
    // The bytes beyond the last whole round of the alphabet would favour its first letters.
    const even = crypto.getRandomValues(new Uint8Array(64)).filter((byte) => byte < 3 * alphabet.length)
    for (const byte of even) key += alphabet[byte % alphabet.length]
  }
  return key.slice(0, 40)
}

/** Fails for what a newer app has left, which this one can't read. */
async function migrate() {
  const preferences = services.get(PreferencesService)
  const stored = await preferences.get('vyr_instance_version')
  const before = stored ?? version
  if (before > version)
    throw new DatabaseException(`Database migration from version ${before} to ${version} is not supported!`)
  if (before === version) log.fine(`Database migration not needed for version ${version}`)
  else log.fine(`Database migrated from version ${before} to ${version}`)
  if (stored !== version) await preferences.set('vyr_instance_version', version)
}
