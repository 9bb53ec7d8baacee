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

export async function seal(key: CryptoKey, bytes: Uint8Array<ArrayBuffer>): Promise<Sealed> {
  const nonce = crypto.getRandomValues(new Uint8Array(12))
  return { nonce, data: await crypto.subtle.encrypt({ name: 'AES-GCM', iv: nonce }, key, bytes) }
}

/** Fails for another key, and for data that was changed. */
export const unseal = async (key: CryptoKey, { nonce, data }: Sealed) =>
  new Uint8Array(await crypto.subtle.decrypt({ name: 'AES-GCM', iv: nonce }, key, data))
