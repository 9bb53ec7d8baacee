/** Encrypted data, and what it was encrypted with beside the key. */
export interface Sealed {
  nonce: Uint8Array<ArrayBuffer>
  data: ArrayBuffer
}

/** A key from a text of any length. */
export async function importKey(text: string | Promise<string>) {
  const hash = await crypto.subtle.digest('SHA-256', new TextEncoder().encode(await text))
  return crypto.subtle.importKey('raw', hash, 'AES-GCM', false, ['encrypt', 'decrypt'])
}

const nonceLength = 12

export async function seal(key: CryptoKey, bytes: Uint8Array<ArrayBuffer>): Promise<Sealed> {
  const nonce = crypto.getRandomValues(new Uint8Array(nonceLength))
  return { nonce, data: await crypto.subtle.encrypt({ name: 'AES-GCM', iv: nonce }, key, bytes) }
}

/** Fails for another key, and for data that was changed. */
export const unseal = async (key: CryptoKey, { nonce, data }: Sealed) =>
  new Uint8Array(await crypto.subtle.decrypt({ name: 'AES-GCM', iv: nonce }, key, data))

/** The same in one piece, for where only bytes can lie. */
export async function sealWhole(key: CryptoKey, bytes: Uint8Array<ArrayBuffer>) {
  const { nonce, data } = await seal(key, bytes)
  const whole = new Uint8Array(nonceLength + data.byteLength)
  whole.set(nonce)
  whole.set(new Uint8Array(data), nonceLength)
  return whole
}

export const unsealWhole = (key: CryptoKey, whole: Uint8Array<ArrayBuffer>) =>
  unseal(key, { nonce: whole.slice(0, nonceLength), data: whole.slice(nonceLength).buffer })
