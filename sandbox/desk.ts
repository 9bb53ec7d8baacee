import { readFileSync } from 'node:fs'
import { Hono } from 'hono'
import type { Settings } from '../src/app/settings.ts'
import { sendToAll } from './messages.ts'
import { balanceOf } from './points.ts'
import { doAtPump, openTill, setSpeed } from './refueling.ts'
import { readSettings } from './settings.ts'
import type { Mishap, Network, Store } from './store.ts'

/** The page beside the phone: what was sent, and the switches for what can go wrong. */
export function createDesk(store: Store) {
  const desk = new Hono()
  const settings = readSettings()
  desk.get('/', ({ html }) => html(readFileSync('sandbox/desk.html', 'utf8')))
  desk.get('/state', ({ json }) => {
    const { sent, network, isBare, mishaps, ledger, reports, remoteConfig } = store
    const members = store.members.map((member) => ({ ...member, points: balanceOf(store, member).POINTS }))
    const coming = Object.fromEntries(mishaps)
    const edition = store.edition ?? settings.edition
    return json({
      edition,
      members,
      sent,
      network,
      isBare,
      mishaps: coming,
      ledger,
      reports: reports.slice(0, 30),
      remoteConfig,
    })
  })
  desk.post('/edition/:edition{brand|platform}', ({ req, body }) => {
    store.edition = req.param('edition') as Settings['edition']
    return body(null, 204)
  })
  desk.post('/network/:mood', ({ req, body }) => {
    store.network = req.param('mood') as Network
    return body(null, 204)
  })
  desk.post('/answers/:form{full|bare}', ({ req, body }) => {
    store.isBare = req.param('form') === 'bare'
    return body(null, 204)
  })
  desk.post('/:mishap{(fail|hang|late|repeat)-next-call|lose-next-answer}', ({ req, body }) => {
    store.mishaps.set(req.param('mishap') as Mishap, req.query('of') ?? '')
    return body(null, 204)
  })
  desk.post('/pump/:deed{lift|hang-up|fail|leave|forget}', ({ req, body }) => {
    doAtPump(store, req.param('deed'))
    return body(null, 204)
  })
  desk.post('/pumps-run/:speed{[\\d.]+}', ({ req, body }) => {
    setSpeed(store, Number(req.param('speed')))
    return body(null, 204)
  })
  desk.post('/till', ({ json }) => json({ code: openTill(store) }))
  desk.post('/message', async ({ req, body }) => {
    sendToAll(store, await req.json())
    return body(null, 204)
  })
  desk.post('/expire/:what', ({ req, body }) => {
    store.expireSessions({ whole: req.param('what') === 'session' })
    return body(null, 204)
  })
  desk.post('/remote-config', async ({ req, body }) => {
    store.remoteConfig = await req.json()
    return body(null, 204)
  })
  return desk
}
