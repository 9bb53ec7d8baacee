import { isJson, parseJson } from './answers'
import { type Answer, isForm, type SentRequest } from './exchange'
import { discreetPath } from './path'

const hidden = '***'
const unsaidHeaders = new Set(['cookie', 'set-cookie', 'authorization', 'x-api-key', 'x-vyr-otp-token'])
const secretNames =
  /token|password|secret|session|^answer$|(mfa|social|confirmation|zurize)code|^code$|identifier(no)?$|iban|providermethodid|cvv/i
/** Cards and accounts, wherever they stand. */
const longNumbers = /\d{12,}/g

// The code of a country is none; a text that somebody was sent to prove who he is has digits.
const isSecret = (name: string, value: unknown) =>
  secretNames.test(name) && !(name === 'code' && !/\d{4}/.test(String(value)))

function masked(value: unknown, name = ''): unknown {
  if (value === null || value === undefined || typeof value === 'boolean') return value
  if (Array.isArray(value)) return value.map((item) => masked(item, name))
  if (typeof value === 'object')
    return Object.fromEntries(Object.entries(value).map(([key, one]) => [key, masked(one, key)]))
  if (isSecret(name, value)) return hidden
  const text = String(value)
  return text.search(longNumbers) < 0 ? value : text.replace(longNumbers, hidden)
}

const maskedAddress = (address: string) => {
  const [path = '', query] = address.split('?')
  const shown = discreetPath(path).replace(longNumbers, hidden)
  if (query === undefined) return shown
  const values = [...new URLSearchParams(query)].map(
    ([name, value]) => `${name}=${name === 'key' ? hidden : encodeURIComponent(String(masked(value, name)))}`,
  )
  return `${shown}?${values.join('&')}`
}

const quoted = (text: string) => `'${text.replaceAll("'", `'\\''`)}'`

/** A command that repeats the request in a shell, but for its secrets. */
export function curlLine({ address, method, headers, body }: SentRequest) {
  const parts = ['curl -i']
  if (method !== 'GET') parts.push(`-X ${method}`)
  for (const [name, value] of Object.entries(headers))
    if (!unsaidHeaders.has(name.toLowerCase())) parts.push(`-H ${quoted(`${name}: ${masked(value, name)}`)}`)
  if (isForm(body))
    for (const [name, value] of body)
      parts.push(`-F ${quoted(`${name}=${typeof value === 'string' ? masked(value, name) : '@file'}`)}`)
  else if (body !== undefined) parts.push(`-d ${quoted(JSON.stringify(masked(body)))}`)
  parts.push(quoted(maskedAddress(address)))
  return parts.join(' \\\n\t')
}

export function answerText({ status, headers, body }: Answer, failure: string) {
  const shown = [...headers]
    .filter(([name]) => !unsaidHeaders.has(name))
    .map(([name, value]) => `${name}: ${masked(value, name)}`)
  return `\n\nStatus: ${status}\nHeaders: ${shown.join(', ')}${failure}\nBody: ${bodyText(headers, body)}`
}

function bodyText(headers: Headers, body: Uint8Array) {
  if (!headers.has('content-type') || !isJson(headers)) return ''
  try {
    return JSON.stringify(masked(parseJson(body)), null, 2)
  } catch {
    return `${body.length} bytes that are no JSON`
  }
}
