import { KeychainService } from '../device/storage'
import { importKey, seal, unseal } from '../sealed'
import { services } from '../services'

const nonceLength = 12

/** Under the database's key, with the nonce in front. */
export async function sealFile(file: Blob) {
  const { nonce, data } = await seal(await databaseKey(), new Uint8Array(await file.arrayBuffer()))
  return new Blob([nonce, data])
}

/** undefined: it was written under a key that is gone. */
export async function unsealFile(sealed: Blob) {
  const [nonce, data] = await Promise.all([
    sealed.slice(0, nonceLength).arrayBuffer(),
    sealed.slice(nonceLength).arrayBuffer(),
  ])
  try {
    const file = await unseal(await databaseKey(), { nonce: new Uint8Array(nonce), data })
    return new Blob([file], { type: sealed.type })
  } catch {
    return undefined
  }
}

async function databaseKey() {
  const text = await services.get(KeychainService).get('DatabaseEncryptionKey')
  if (!text) throw new Error('There is no key to keep files under')
  return importKey(text)
}
