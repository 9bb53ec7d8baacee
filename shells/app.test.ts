import { expect, test } from 'vitest'
import { networkSecurity } from './android.ts'
import { pinsByHost } from './app.ts'

const server = { baseUrl: '', pins: [] }
const gateway = { ...server, apiKeys: {}, pathPrefixes: {} }

test('servers on one host share their pins, since a phone pins hosts', () => {
  const pins = pinsByHost({
    platform: { baseUrl: 'https://api.ruvo.example/loyalty', pins: ['one=', 'two='] },
    cms: { baseUrl: 'https://api.ruvo.example:8443', pins: ['two=', 'three='], apiKey: '' },
    gateway,
  })
  expect([...pins]).toEqual([['api.ruvo.example', ['one=', 'two=', 'three=']]])
  expect(networkSecurity(pins)).toContain('<pin digest="SHA-256">three=</pin>')
})
