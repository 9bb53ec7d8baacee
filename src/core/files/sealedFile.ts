import { KeychainService } from '../device/storage'
import { importKey, sealWhole, unsealWhole } from '../sealed'
import { services } from '../services'

/** Under the database's key. */
export const sealFile = async (file: Blob) => new Blob([await sealWhole(await databaseKey(), await bytesOf(file))])

/** undefined: it was written under a key that is gone. */
export async function unsealFile(sealed: Blob) {
  const bytes = await bytesOf(sealed)
  try {
    return new Blob([await unsealWhole(await databaseKey(), bytes)], { type: sealed.type })
  } catch {
    return undefined
  }
}

const bytesOf = async (file: Blob) => new Uint8Array(await file.arrayBuffer())

async function databaseKey() {
  const text = await services.get(KeychainService).get('DatabaseEncryptionKey')
  if (!text) throw new Error('There is no key to keep files under')
  return importKey(text)
}
