import type { Feature } from './backEnds.ts'
import type { Member } from './store.ts'

/** What the partner offers comes from the examples; what a member has taken up, from him. */
export const offers: Feature = ({ gateway, store }) => {
  const taken = (member: Member) => store.of(member, 'offers', () => new Set<string>())

  gateway.get('/app-zurize/me/offers', async (context, next) => {
    await next()
    const all: readonly { offerNum: string }[] = await context.res.json()
    const own = taken(context.var.member)
    context.res = context.json(all.map((offer) => (own.has(offer.offerNum) ? { ...offer, optedIn: true } : offer)))
  })

  gateway.post('/app-zurize/ActivateOffers/activate-offers', ({ req, body, var: { member } }) => {
    taken(member).add(req.query('offerNumbertreatmentCode')!.split('-')[0]!)
    return body(null, 204)
  })
}
