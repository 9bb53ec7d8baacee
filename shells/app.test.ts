import { expect, test } from 'vitest'
import type { Settings } from '../src/app/settings.ts'
import { networkSecurity } from './android.ts'
import { pinsByHost, settingFaults } from './app.ts'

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

const pin = `${'A'.repeat(43)}=`
test.each([
  [{ platform: { baseUrl: 'https://api.ruvo.example', pins: [pin] }, googlePay: { script: '/wallet/pay.js' } }, []],
  [{ platform: { baseUrl: '', pins: [] }, webSites: ['https://www.ruvo.example'] }, []],
  [{ platform: { baseUrl: 'http://api.ruvo.example' } }, ['settings.platform.baseUrl has to begin with https://']],
  [{ cms: { baseUrl: 'api.ruvo.example' } }, ['settings.cms.baseUrl has to begin with https://']],
  [{ googlePay: { script: 'http://pay.example' } }, ['settings.googlePay.script has to begin with https://']],
  [{ gateway: { pins: [pin, 'sha256/abc'] } }, ['settings.gateway.pins.1 is no Base64 of a SHA-256 digest']],
])('a phone gets no settings that anybody could listen to: %j', (settings, faults) => {
  expect(settingFaults(settings as unknown as Settings)).toEqual(faults)
})
