import { expect, test } from 'vitest'
import type { NetworkPinningConfiguration } from '../configuration'
import { BadCertificateException } from './errors'
import { checkCertificate } from './pinning'

const bytes = (base64: string) => Uint8Array.from(atob(base64), (character) => character.charCodeAt(0))
// Two certificates of one key. The older form has no version element.
const versionThree = bytes(
  'MIIBbTCCAROgAwIBAgIUa4SnlyQMZdwsKrA5/kYbACMquLswCgYIKoZIzj0EAwIwDDEKMAgGA1UEAwwBYTAeFw0yNjEyMzEwNzQ0MDNaFw0zNjEyMjgwNzQ0MDNaMAwxCjAIBgNVBAMMAWEwWTATBgcqhkjOPQIBBggqhkjOPQMBBwNCAAQsOMWE87gqPcqTfU5q2VdFy+ow7Qyj+51quMa9PvImN9N7bAu/8pn6ARbOdWSUXvfraq/ahbd9tjGqTr/MKGWUo1MwUTAdBgNVHQ4EFgQUxiKDQqkhh/Rb9k4BGFwj/aEuYBcwHwYDVR0jBBgwFoAUxiKDQqkhh/Rb9k4BGFwj/aEuYBcwDwYDVR0TAQH/BAUwAwEB/zAKBggqhkjOPQQDAgNIADBFAiAyhmQAcOeZb24xTxElVoPHKWCV5VbNGtQ92tfHtOVcHgIhAL5rfvg2OHguN3ooBjhAJWkmSPQl+o7ZB6+sbMEdwZBN',
)
const versionOne = bytes(
  'MIIBEzCBuQIUXznnUjvAxRE4MWoLMYJrAUvWnIEwCgYIKoZIzj0EAwIwDDEKMAgGA1UEAwwBYTAeFw0yNjEyMzEwNzQ0MDRaFw0zNjEyMjgwNzQ0MDRaMAwxCjAIBgNVBAMMAWEwWTATBgcqhkjOPQIBBggqhkjOPQMBBwNCAAQsOMWE87gqPcqTfU5q2VdFy+ow7Qyj+51quMa9PvImN9N7bAu/8pn6ARbOdWSUXvfraq/ahbd9tjGqTr/MKGWUMAoGCCqGSM49BAMCA0kAMEYCIQCkEDxn8XHMDHKjRFwsvrLOBmBWYdEVs/uPTjykrggoUgIhAM1tNOtJA3lWgIH73fuJVqffMl8ypVCQzPFJeEnA1gCA',
)
const ofKey = '1KEzsXyoGVDinUrHB+ZhO0gRNfGRI3tVpZtikGJVEZU='
const ofCertificate = 'N+o8eXCwzLCpYdmiWmqr/sL1FKtGWVY99xCqVi8jka0='

const byKey = (...publicKeys: string[]): NetworkPinningConfiguration => ({
  type: 'publicKeySha256',
  certificates: [],
  publicKeys,
})

test('a server passes by any one pin, in either form of certificate', async () => {
  await checkCertificate(versionThree, byKey(ofCertificate, ofKey))
  await checkCertificate(versionOne, byKey(ofKey))
  await checkCertificate(versionThree, { type: 'certificateSha256', certificates: [ofCertificate], publicKeys: [] })
})

test.each([
  ['another key', versionThree, byKey(ofCertificate), BadCertificateException],
  ['half a certificate', versionThree.slice(0, 200), byKey(ofKey), BadCertificateException],
  ['nothing', new Uint8Array(), byKey(ofKey), BadCertificateException],
  ['a setting without pins', versionThree, byKey(), RangeError],
])('%s is refused', async (_, certificate, pinning, Kind) => {
  await expect(checkCertificate(certificate, pinning)).rejects.toThrow(Kind)
})
