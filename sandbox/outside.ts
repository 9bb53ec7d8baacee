import { Hono } from 'hono'
import type { Report, Store } from './store.ts'

/** The services outside: they take the reports of members who allow it, and hold the remote configuration. */
export function createOutside(store: Store) {
  const outside = new Hono()
  outside.post('/reports', async ({ req, body }) => {
    const reports: Report[] = await req.json()
    store.reports = [...reports.reverse(), ...store.reports].slice(0, 1000)
    return body(null, 204)
  })
  outside.get('/remote-config', ({ json }) => json(store.remoteConfig))
  return outside
}
