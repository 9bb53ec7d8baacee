import { afterEach, expect, test } from 'vitest'
import { addLogOutput, setLogLevel } from '../device/logger'
import { logAnswer } from './requestLog'
import { curlLine } from './requestTexts'

afterEach(() => setLogLevel('off'))

test('the line repeats the request in a shell', () => {
  const headers = { 'X-VYR-Channel': 'O' }
  expect(curlLine({ address: 'https://api/b2c/me', method: 'PATCH', headers, body: { lastName: "O'Neil" } })).toBe(
    `curl -i \\\n\t-X PATCH \\\n\t-H 'X-VYR-Channel: O' \\\n\t-d '{"lastName":"O'\\''Neil"}' \\\n\t'https://api/b2c/me'`,
  )
})

test('no secret of a request or its answer reaches the log', async () => {
  const lines: string[] = []
  const stop = addLogOutput(({ text }) => lines.push(text))
  setLogLevel('fine')
  const secrets = {
    access_token: 'S1',
    Session: 'S2',
    MFAcode: '207731',
    deep: [{ ProposedPassword: 'S3', identifierSecretNo: '118', answer: 'Bello' }],
    text: 'card 7046000012345678',
    code: '593204',
  }
  const address =
    'https://api/ws/rest/invitations/invite-88041?token=S4&account=DE89370400440532013000&country=DE&code=482913&key=S10'
  const headers = {
    Authorization: 'S5',
    'x-api-key': 'S6',
    'X-VYR-OTP-Token': 'S7',
    Cookie: 'S8',
    'Accept-Language': 'de',
  }
  const answer = {
    status: 200,
    headers: new Headers({ 'content-type': 'application/json', 'set-cookie': 'S9' }),
    body: new TextEncoder().encode(JSON.stringify(secrets)),
  }
  logAnswer({ address, method: 'POST', headers, body: secrets }, answer, true)
  logAnswer({ address, method: 'POST', headers, body: new URLSearchParams({ password: 'S3' }) }, answer, false)
  await expect.poll(() => lines).toHaveLength(2)
  stop()
  const all = lines.join()
  expect(all).not.toMatch(/S\d|207731|118|Bello|7046|593204|88041|DE89|482913/)
  expect(all).toContain('country=DE')
})
