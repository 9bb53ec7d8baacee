import { expect, test } from 'vitest'
import { readCalls } from './examples.ts'
import { createSandbox } from './sandbox.ts'
import { readSettings } from './settings.ts'

const roots = { platform: '/b2c', gateway: '/ws/rest', cms: '/ccms-api' }
const { gateway, cms } = readSettings()
const keyOf = (path: string) => Object.entries(gateway.apiKeys).find(([start]) => path.startsWith(start))?.[1]

const calls = readCalls('core')
  // Pictures, documents and what is sent as a form: the features' own tests know them.
  .filter(
    ({ client, status, answer, headers }) => client !== 'other' && !headers && (answer !== undefined || status === 204),
  )
  .map((call) => [`${call.client} ${call.method} ${call.call ?? call.path}`, call] as const)

test.each(calls)('%s is answered in the known form', async (_, call) => {
  const { app, store } = createSandbox()
  const client = call.client as keyof typeof roots
  const key = client === 'gateway' && keyOf(call.path)
  const response = await app.request(roots[client] + (call.call ?? call.path), {
    method: call.method,
    headers: {
      'X-VYR-Program-Code': 'DE_RUVO_EXTRAS',
      'X-VYR-Channel': 'O',
      ...(key && { 'x-api-key': key }),
      ...(call.member && { Authorization: `Bearer ${store.openSession(100234).access_token}` }),
      ...(client === 'cms' && { Authorization: cms.apiKey }),
    },
    body: call.body === undefined ? undefined : JSON.stringify(call.body),
  })
  // The tokens and codes in the examples are nobody's: then the known refusal is right.
  expect([call.status, ...(call.errors ?? []).map(({ status }) => status)]).toContain(response.status)
  if (response.status === call.status && call.answer !== undefined)
    expect(differences(await response.json(), call.answer)).toEqual([])
})

/** Where a value has another kind than in the example. What is missing or null is unknown to the back end. */
function differences(value: unknown, example: unknown, at = ''): string[] {
  if (value === undefined || value === null || example === null) return []
  if (kindOf(example) !== kindOf(value)) return [at || 'the answer']
  if (typeof example !== 'object') return []
  return Object.entries(example).flatMap(([key, one]) =>
    differences((value as Record<string, unknown>)[key], one, `${at}.${key}`),
  )
}

/** Numbers may come as text. */
const kindOf = (value: unknown) =>
  Array.isArray(value) ? 'list' : typeof value === 'string' && /^-?[\d.]+$/.test(value) ? 'number' : typeof value
