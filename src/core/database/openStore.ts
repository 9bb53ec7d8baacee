import { logger } from '../device/logger'
import { Collection, UnreadableCollection } from './collection'
import { ChangedElsewhere, EncryptedStore } from './encryptedStore'
import { DatabaseEncryptionKeyException } from './errors'
import { encrypted, local, optional, text } from './fields'
import { defineModel, same } from './model'
import { Pause } from './pause'

/** Its one record proves at the start that the key still fits. */
export class EncryptionTestDatabaseModel extends defineModel(
  'EncryptionTestDatabaseModel',
  () => encrypted({ text: local(optional(text())) }),
  { id: 0, boundTo: 'programme' },
) {}

const proof = new EncryptionTestDatabaseModel({ text: 'Legible with the right key alone' })
class OtherText extends Error {}
const log = logger('DatabaseService')

/** Opens what is stored. With another key than it was written with, the disk is emptied and a new key made. */
export async function openStore(key: string | Promise<string>, renewKey?: () => Promise<string>) {
  try {
    return await openProven(key)
  } catch (error) {
    if (!renewKey || !(error instanceof DatabaseEncryptionKeyException)) throw error
    log.severe('Database encryption key invalid, resetting database', error)
    const renewed = await renewKey()
    await EncryptedStore.delete()
    return openProven(renewed)
  }
}

async function openProven(key: string | Promise<string>) {
  const store = await EncryptedStore.open(key)
  try {
    await proveKey(store)
    log.fine('Verify database encryption key is valid')
    return store
  } catch (error) {
    log.warning(`Verify database encryption key error: ${error}`)
    await store.close()
    throw error
  }
}

async function proveKey(store: EncryptedStore): Promise<void> {
  try {
    const tests = await Collection.load(EncryptionTestDatabaseModel, store, new Pause())
    if (tests.records.has(0)) {
      if (same(tests.records.get(0), proof)) return
      throw new OtherText()
    }
    const { change } = await tests.changed(new Map([[0, proof]]), new Set([0]), store, new Pause())
    store.mark = await store.commit([change], store.mark)
  } catch (error) {
    // Another window was quicker with a new database.
    if (error instanceof ChangedElsewhere) return proveKey(store)
    const cause = error instanceof UnreadableCollection ? error.cause : error
    // Only what can't be decrypted speaks against the key; a disk that fails doesn't.
    if (!(cause instanceof DOMException && cause.name === 'OperationError') && !(cause instanceof OtherText))
      throw cause
    throw new DatabaseEncryptionKeyException('Invalid database encryption key!', error)
  }
}
