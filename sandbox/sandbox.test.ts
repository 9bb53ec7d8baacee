import { once } from 'node:events'
import type { AddressInfo } from 'node:net'
import { serve } from '@hono/node-server'
import { expect, test, vi } from 'vitest'
import { createSandbox } from './sandbox.ts'
import { password } from './store.ts'

// A busy machine needs a while for thousands of stations.
vi.setConfig({ testTimeout: 30_000 })

const { app } = createSandbox()
const program = { 'X-VYR-Program-Code': 'DE_RUVO_EXTRAS', 'X-VYR-Channel': 'O' }
const gateway = { ...program, 'x-api-key': 'sandbox-iam-key' }
const post = (path: string, body: unknown) =>
  app.request(path, { method: 'POST', headers: gateway, body: JSON.stringify(body) })

test.each([
  ['/b2c/me/coupons', {}, 400, 'VALIDATION_ERROR'],
  ['/b2c/me/coupons', program, 401, 'UNAUTHORIZED'],
  ['/b2c/me/coupons', { ...program, Authorization: 'Bearer old' }, 401, 'TOKEN_EXPIRED'],
  ['/ws/rest/iamKey/login', program, 403, 'FORBIDDEN'],
  ['/ccms-api/pages/alias/about', {}, 403, 'FORBIDDEN'],
  ['/ccms-api/pages/alias/none', { Authorization: 'sandbox-cms' }, 404, 'Specified item does not exist!'],
])('%s with %j is refused as %i %s', async (path, headers, status, error) => {
  const answer = await app.request(path, { headers: headers as Record<string, string> })
  expect(answer.status).toBe(status)
  expect(await answer.json()).toMatchObject({ error })
})

test('a refresh token serves once', async () => {
  const { refresh_token } = await (
    await post('/ws/rest/iamKey/login', { username: 'erika.mustermann@example.com', password })
  ).json()
  expect((await post('/ws/rest/iamKey/refresh-token', { refresh_token })).status).toBe(200)
  expect((await post('/ws/rest/iamKey/refresh-token', { refresh_token })).status).toBe(401)
})

test('whoever registers can log in, also under the name of one who is refused', async () => {
  const newcomer = { firstName: 'Ole', lastName: 'Neu', password, address: { email: 'ole.neu@example.com' } }
  const send = (path: string, body: BodyInit) => app.request(`/b2c${path}`, { method: 'POST', headers: program, body })
  expect((await send('/enrollment', JSON.stringify(newcomer))).status).toBe(204)
  const login = new URLSearchParams({ username: 'ole.neu@example.com', password, program_code: 'DE_RUVO_EXTRAS' })
  expect((await send('/login', login)).status).toBe(200)
})

test('who has just registered has no cards and no history of others', async () => {
  const { app, store } = createSandbox()
  const member = store.addMember({ login: 'erika.neu@example.com', firstName: 'Erika', lastName: 'Neu' })
  const headers = { ...program, Authorization: `Bearer ${store.openSession(member.id).access_token}` }
  for (const path of ['payment-service/payment-methods', 'transactions', 'orders'])
    expect(await (await app.request(`/b2c/me/${path}`, { headers })).json(), path).toEqual([])
})

test('points that one member sends another are in the histories of both', async () => {
  const { app, store } = createSandbox()
  const call = async (member: number, path: string, body?: object) => {
    const headers = { ...program, Authorization: `Bearer ${store.openSession(member).access_token}` }
    const answer = await app.request(path, { headers, ...(body && { method: 'POST', body: JSON.stringify(body) }) })
    return answer.json()
  }
  const packages = [{ code: 'PLAN_SEND', quantity: 1 }]
  await call(100234, '/b2c/me/transfers', { packages, targetIdentifierNo: '7046000012100240' })
  const latest = async (member: number) => (await call(member, '/b2c/me/transactions'))[0]
  expect(await latest(100234)).toMatchObject({ type: 'PT', points: -100 })
  expect(await latest(100240)).toMatchObject({ type: 'PT', points: 100 })
})

test('what is sent to a member lies on the desk', async () => {
  await post('/ws/rest/iamKey/password-reset', { email: 'erika.mustermann@example.com' })
  const { sent } = await (await app.request('/desk/state')).json()
  expect(sent[0]).toMatchObject({ kind: 'mail', to: 'erika.mustermann@example.com' })
})

test('a change whose answer is lost has been carried out', async () => {
  const { app, store } = createSandbox()
  const server = serve({ fetch: app.fetch, port: 0 })
  await once(server, 'listening')
  const address = `http://localhost:${(server.address() as AddressInfo).port}`
  const [member] = store.members
  const headers = { ...program, Authorization: `Bearer ${store.openSession(member!.id).access_token}` }
  const activate = () => fetch(`${address}/b2c/me/coupons/1002342/activate`, { method: 'POST', headers })
  const coupon = async () => (await fetch(`${address}/b2c/me/coupons/1002342`, { headers })).json()

  await fetch(`${address}/desk/lose-next-answer?of=/activate`, { method: 'POST' })
  expect(await coupon()).toMatchObject({ active: false })
  await expect(activate().then((answer) => answer.text())).rejects.toThrow()
  expect(await coupon()).toMatchObject({ active: true })

  await fetch(`${address}/desk/hang-next-call?of=/me/coupons`, { method: 'POST' })
  await expect(fetch(`${address}/b2c/me/coupons`, { headers, signal: AbortSignal.timeout(200) })).rejects.toThrow()
  expect((await fetch(`${address}/b2c/me/coupons`, { headers })).status).toBe(200)
  server.close()
})

test("the platform's own edition finds no gateway and nothing that only the brand has added", async () => {
  const { app, store } = createSandbox()
  const headers = { ...program, Authorization: `Bearer ${store.openSession(100234).access_token}` }
  const ask = async (path: string) => (await app.request(path, { headers })).json()
  expect(await ask('/b2c/me')).toHaveProperty('identifiers')
  await app.request('/desk/edition/platform', { method: 'POST' })

  expect(await ask('/b2c/me')).not.toHaveProperty('identifiers')
  expect(await ask('/b2c/me')).toHaveProperty('mainIdentifier')
  const lottery = await ask('/b2c/lotteries/RUVO_Q_2027_1')
  expect(lottery).not.toHaveProperty('typeName')
  expect(lottery.prizes[0]).toHaveProperty('typeName')
  expect(await ask('/b2c/locations/view?code=1001')).toMatchObject({ error: 'NOT_FOUND' })
  expect(await ask('/ws/rest/me')).toMatchObject({ error: 'NOT_FOUND' })
})

test('the list of all stations has their attributes when asked for, and can be narrowed', async () => {
  const ask = async (query: string) => (await app.request(`/b2c/locations?${query}`, { headers: program })).json()
  const all = await ask('includeAttributes=true')
  expect(all.length).toBeGreaterThan(2900)
  expect(all[0]).toHaveProperty('attributes')
  const [one, ...others] = await ask('includeAttributes=false&codes=1001')
  expect(one).toMatchObject({ id: 4711, code: '1001' })
  expect(one).not.toHaveProperty('attributes')
  expect(others).toEqual([])
  expect((await ask('assignedTagCodes=Winter')).length).toBeLessThan(all.length / 2)
})
