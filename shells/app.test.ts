import { expect, test } from 'vitest'
import { networkSecurity } from './android.ts'
import { buildNumber, pinsByHost } from './app.ts'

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

test('each version has a higher build number than those before it', () => {
  const versions = ['1.0.0', '1.0.99', '1.1.0', '1.99.3', '2.0.0']
  const builds = versions.map(buildNumber)
  expect(builds).toEqual([...new Set(builds)].sort((a, b) => a - b))
  for (const odd of ['1.100.0', '1.0', '1.0.0-beta']) expect(() => buildNumber(odd)).toThrow()
})
