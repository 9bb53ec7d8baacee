import { constants, createDecipheriv, createHmac, generateKeyPairSync, privateDecrypt } from 'node:crypto'
import type { Feature } from './backEnds.ts'

/** Of the provider's own session with the app. */
const customer = '1234-9a8b7c6d5e4f'
export const providerSession = (origin: string) => ({
  assetUrl: `${origin}/client/assets/`,
  clientApiUrl: `${origin}/client`,
  clientSessionId: '6f1c0d5e4b3a49d1a7c2',
  customerId: customer,
})

/** The provider's own form; what is typed there is known to the app by its id alone. */
export const hostedPage = (origin: string) => ({
  hostUrl: `${origin}/client`,
  hostedTokenizationUrl: `${origin}/client/form/8f2c`,
  hostedTokenizationId: '8f2c61d0',
})
const tokenizer = `
globalThis.Tokenizer = class {
  constructor(page, place) { this.place = document.getElementById(place) }
  async initialize() { this.place.innerHTML = '<label>Kartennummer <input inputmode="numeric"></label>' }
  async submitTokenization() {
    const last4 = this.place.querySelector('input').value.slice(-4)
    return last4.length < 4 ? { success: false, error: { message: 'Die Nummer ist zu kurz.' } } : { success: true, hostedTokenizationId: 'hosted-' + last4 }
  }
}`

const brands = [
  { id: 1, label: 'Visa', begins: /^4/, digits: [4, 4, 4, 4], cvv: 3 },
  { id: 3, label: 'Mastercard', begins: /^(5[1-5]|2[2-7])/, digits: [4, 4, 4, 4], cvv: 3 },
  { id: 2, label: 'American Express', begins: /^3[47]/, digits: [4, 6, 5], cvv: 4 },
]
type Brand = (typeof brands)[number]

const hints = ({ id, label }: { id: number; label: string }) => {
  const hint = { displayOrder: id, label, logo: '' }
  return { displayHints: hint, displayHintsList: [hint] }
}
const product = (brand: Brand) => ({
  id: brand.id,
  paymentMethod: 'card',
  allowsTokenization: true,
  allowsRecurring: true,
  ...hints(brand),
})
const googlePay = {
  id: 320,
  paymentMethod: 'mobile',
  allowsTokenization: false,
  ...hints({ id: 320, label: 'Google Pay' }),
  paymentProduct320SpecificData: { gateway: 'sandbox', networks: ['VISA', 'MASTERCARD'] },
}

function fields({ digits, cvv }: Brand) {
  const field = (id: string, validators: object, mask?: string, placeholderLabel?: string) => ({
    id,
    type: mask ? 'numericstring' : 'string',
    dataRestrictions: { isRequired: id !== 'cardholderName', validators },
    displayHints: {
      alwaysShow: true,
      displayOrder: 0,
      formElement: { type: 'text' },
      mask,
      obfuscate: id === 'cvv',
      placeholderLabel,
    },
  })
  const nines = (count: number) => `{{${'9'.repeat(count)}}}`
  const length = digits.reduce((sum, one) => sum + one)
  return [
    field('cardNumber', { luhn: {}, length: { minLength: length, maxLength: length } }, digits.map(nines).join(' ')),
    field('expiryDate', { expirationDate: {}, length: { minLength: 4, maxLength: 4 } }, '{{99}}/{{99}}', 'MM/JJ'),
    field('cvv', { length: { minLength: cvv, maxLength: cvv } }, nines(cvv)),
    field('cardholderName', { length: { minLength: 2, maxLength: 50 } }, undefined, 'Name wie auf der Karte'),
  ]
}

let keys: ReturnType<typeof makeKeys> | undefined
const makeKeys = () =>
  generateKeyPairSync('rsa', {
    modulusLength: 2048,
    publicKeyEncoding: { type: 'spki', format: 'der' },
    privateKeyEncoding: { type: 'pkcs8', format: 'pem' },
  })
const keysOfProvider = () => {
  keys ??= makeKeys()
  return keys
}

/** What was typed into the card form: only the provider can read it. undefined: it isn't from this provider. */
export function openCard(encrypted: string) {
  const [, last4] = /^hosted-(\d{4})$/.exec(encrypted) ?? []
  if (last4) return { identifier: 'VISA', last4, expiresMonth: 12, expiresYear: 2030 }
  const parts = encrypted.split('.')
  if (parts.length !== 5) return undefined
  const [, key, iv, text, tag] = parts.map((part) => Buffer.from(part, 'base64url')) as [
    Buffer,
    Buffer,
    Buffer,
    Buffer,
    Buffer,
  ]
  try {
    const padding = { padding: constants.RSA_PKCS1_OAEP_PADDING, oaepHash: 'sha1' }
    const content = privateDecrypt({ key: keysOfProvider().privateKey, ...padding }, key)
    const [forHash, forText] = [content.subarray(0, 32), content.subarray(32)]
    const header = Buffer.from(parts[0]!, 'ascii')
    const length = Buffer.alloc(8)
    length.writeBigUInt64BE(BigInt(header.length * 8))
    const hash = createHmac('sha512', forHash)
      .update(Buffer.concat([header, iv, text, length]))
      .digest()
    if (!hash.subarray(0, 32).equals(tag)) return undefined
    const decipher = createDecipheriv('aes-256-cbc', forText, iv)
    const { paymentValues } = JSON.parse(Buffer.concat([decipher.update(text), decipher.final()]).toString('utf8'))
    const values: Record<string, string> = Object.fromEntries(
      (paymentValues as { key: string; value: string }[]).map(({ key, value }) => [key, value]),
    )
    const { cardNumber = '', expiryDate = '' } = values
    const brand = brands.find(({ begins }) => begins.test(cardNumber))
    return {
      identifier: brand?.label.toUpperCase().replace(' ', '_') ?? null,
      last4: cardNumber.slice(-4),
      expiresMonth: Number(expiryDate.slice(0, 2)),
      expiresYear: 2000 + Number(expiryDate.slice(2)),
    }
  } catch {
    return undefined
  }
}

/** Whoever takes the cards, at an address of its own. */
export const cardProvider: Feature = ({ others }) => {
  const path = `/client/v1/${customer}`
  others.get('/client/hostedtokenization/js/client/tokenizer.min.js', ({ body }) =>
    body(tokenizer, 200, { 'Content-Type': 'text/javascript' }),
  )
  others.get(`${path}/products`, ({ json }) => json({ paymentProducts: [...brands.map(product), googlePay] }))
  others.get(`${path}/products/:id`, ({ req, json }) => {
    const brand = brands.find(({ id }) => String(id) === req.param('id'))
    if (brand) return json({ ...product(brand), fields: fields(brand) })
    if (req.param('id') === '320') return json({ ...googlePay, fields: [] })
    return json({ errorId: 'sandbox', errors: [{ errorCode: '1007', message: 'UNKNOWN_PRODUCT_ID' }] }, 404)
  })
  others.post(`${path}/services/getIINdetails`, async ({ req, json }) => {
    const { bin } = await req.json()
    const brand = brands.find(({ begins }) => begins.test(bin))
    if (!brand) return json({ errorId: 'sandbox', errors: [{ errorCode: '1007', message: 'UNKNOWN_IIN' }] }, 404)
    return json({ paymentProductId: brand.id, countryCode: 'DE', isAllowedInContext: true, coBrands: [] })
  })
  others.get(`${path}/crypto/publickey`, ({ json }) =>
    json({ keyId: 'sandbox', publicKey: keysOfProvider().publicKey.toString('base64') }),
  )
}
