import { type Feature, Refusal } from './backEnds.ts'
import type { Member } from './store.ts'

/** The rewards come from the examples; the wishes, from the member. */
export const rewards: Feature = ({ platform, gateway, store }) => {
  const wishes = (member: Member) =>
    store.of(member, 'wishlist', ({ login }) => new Set(login.startsWith('lena') ? [] : ['THERMO_MUG']))

  for (const backEnd of [platform, gateway]) {
    backEnd.get('/me/wishlist', ({ json, var: { member } }) => json([...wishes(member)].map((code) => ({ code }))))
    backEnd.post('/me/wishlist/:code', ({ req, body, var: { member } }) => {
      const own = wishes(member)
      if (own.has(req.param('code'))) throw new Refusal(400, 'REWARD_ALREADY_ON_WISHLIST')
      own.add(req.param('code'))
      return body(null, 204)
    })
    backEnd.delete('/me/wishlist/:code', ({ req, body, var: { member } }) => {
      if (!wishes(member).delete(req.param('code'))) throw new Refusal(400, 'REWARD_NOT_ON_WISHLIST')
      return body(null, 204)
    })
  }
}
