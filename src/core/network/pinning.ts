import type { NetworkPinningConfiguration } from '../configuration'
import { BadCertificateException } from './errors'

/** Refuses a configuration that would pin nothing, or whose pins nobody would look at. */
export function validatePinning({ type, publicKeys, certificates }: NetworkPinningConfiguration) {
  const pins = publicKeys.length + certificates.length
  if (type !== 'none' && !pins) throw new RangeError('A pinning type requires at least one pin value.')
  if (type === 'none' && pins) throw new RangeError('Pin values require a hash pinning type.')
}

/** Whether the server that shows this certificate (DER) is one of those that the app may talk to. */
export async function checkCertificate(certificate: Uint8Array<ArrayBuffer>, pinning: NetworkPinningConfiguration) {
  validatePinning(pinning)
  if (pinning.type === 'none') return
  const [pinned, pins] =
    pinning.type === 'certificateSha256'
      ? [certificate, pinning.certificates]
      : [publicKeyOf(certificate), pinning.publicKeys]
  if (!pins.includes(await digest(pinned))) throw new BadCertificateException('Certificate pin mismatch.')
}

async function digest(bytes: Uint8Array<ArrayBuffer>) {
  return btoa(String.fromCharCode(...new Uint8Array(await crypto.subtle.digest('SHA-256', bytes))))
}

interface Element {
  tag: number
  /** Where it begins, where its content does, and where both end. */
  start: number
  content: number
  end: number
}

const sequence = 0x30
const explicitVersion = 0xa0

/** The certificate's SubjectPublicKeyInfo, with its own header. */
export function publicKeyOf(der: Uint8Array<ArrayBuffer>) {
  const certificate = elementAt(der, 0)
  if (certificate.tag !== sequence) throw new BadCertificateException('Invalid X.509 certificate.')
  const [signed] = childrenOf(der, certificate)
  if (signed?.tag !== sequence) throw new BadCertificateException('Certificate does not contain TBSCertificate.')
  const fields = childrenOf(der, signed)
  const key = fields[fields[0]?.tag === explicitVersion ? 6 : 5]
  if (key?.tag !== sequence) throw new BadCertificateException('Certificate does not contain SubjectPublicKeyInfo.')
  return der.slice(key.start, key.end)
}

function elementAt(der: Uint8Array, start: number): Element {
  const tag = der[start]
  if (tag === undefined) throw new BadCertificateException('Unexpected end of DER certificate.')
  const first = der[start + 1]
  if (first === undefined) throw new BadCertificateException('DER element does not contain a length.')
  // Above 0x80, the lower bits count the bytes that hold the length.
  const count = first < 0x80 ? 0 : first - 0x80
  const content = start + 2 + count
  let length = first
  if (first >= 0x80) length = der.subarray(start + 2, content).reduce((sum, byte) => sum * 256 + byte, 0)
  const end = content + length
  if (first === 0x80 || content > der.length || end > der.length)
    throw new BadCertificateException('Invalid DER element length.')
  return { tag, start, content, end }
}

function childrenOf(der: Uint8Array, parent: Element) {
  const children: Element[] = []
  let at = parent.content
  while (at < parent.end) {
    const child = elementAt(der, at)
    children.push(child)
    at = child.end
  }
  if (at !== parent.end) throw new BadCertificateException('Invalid DER element length.')
  return children
}
