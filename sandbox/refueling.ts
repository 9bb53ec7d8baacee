import type { Feature } from './backEnds.ts'

/** Nobody is at the pump yet. */
export const refueling: Feature = ({ gateway }) => {
  gateway.get('/customer-transactions', async ({ req, json }, next) => {
    if (!req.query('statuses')) return next()
    return json([], 200, { 'X-Total-Count': '0' })
  })
}
