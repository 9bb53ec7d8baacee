import type { Feature, MemberContext } from './backEnds.ts'
import { exampleOf } from './examples.ts'
import { hasEverything, type Member, type Store } from './store.ts'

type Tracker = { code: string; currentValue: number; maxValue: number }

const forBonus = 50
/** Since his last bonus, and beyond what the year's sample has. */
const litresOf = (store: Store, member: Member) =>
  store.of(member, 'litres', () => ({ fuelled: hasEverything(member) ? 36 : 0, more: 0 }))

export function countLitres(store: Store, member: Member, litres: number) {
  const counted = litresOf(store, member)
  counted.fuelled = (counted.fuelled + Math.round(litres)) % forBonus
  counted.more += litres
}

function towardsStatus(tracker: Tracker, more: number) {
  const currentValue = Math.min(tracker.maxValue, Math.round((tracker.currentValue + more) * 10) / 10)
  const left = Math.floor(tracker.maxValue - currentValue)
  return { ...tracker, currentValue, currentValueText: `Noch ${left} Liter bis Sport` }
}

const towardsBonus = (currentValue: number) => ({
  code: 'BONUS_LITRES',
  name: 'Liter bis zum Bonus',
  currentValue,
  maxValue: forBonus,
  recognitionSchemaCode: 'RUVO_STATUS',
  currentValueText: `Noch ${forBonus - currentValue} Liter bis zum Bonus`,
  startValueText: '0 l',
  endValueText: `${forBonus} l`,
})

/** How far members have come: some have collected for long, a new one begins. */
export const trackers: Feature = ({ platform, gateway, store }) => {
  const collected = exampleOf('/me/progress-trackers').answer as readonly Tracker[]
  const mine = ({ req, json, var: { member } }: MemberContext) => {
    const { fuelled, more } = litresOf(store, member)
    const others = hasEverything(member) ? collected : []
    const counted = others.map((one) => (one.code === 'STATUS_LITRES' ? towardsStatus(one, more) : one))
    const code = req.query('code')
    const all = [towardsBonus(fuelled), ...counted].filter((one) => !code || one.code === code)
    return json(all, 200, { 'X-Total-Count': String(all.length) })
  }
  platform.get('/me/progress-trackers', mine)
  gateway.get('/me/progress-trackers', mine)

  const described = exampleOf('/progress-trackers').answer as readonly Tracker[]
  platform.get('/progress-trackers', ({ req, json }) => {
    const code = req.query('code')
    return json(described.filter((one) => !code || one.code === code))
  })
}
