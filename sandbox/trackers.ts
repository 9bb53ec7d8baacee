import type { Feature, MemberContext } from './backEnds.ts'
import { exampleOf } from './examples.ts'
import { hasEverything } from './store.ts'

type Tracker = { code: string; currentValue: number }

const towardsBonus = (currentValue: number) => ({
  code: 'BONUS_LITRES',
  name: 'Liter bis zum Bonus',
  currentValue,
  maxValue: 50,
  recognitionSchemaCode: 'RUVO_STATUS',
  currentValueText: `Noch ${50 - currentValue} Liter bis zum Bonus`,
  startValueText: '0 l',
  endValueText: '50 l',
})

/** How far members have come: some have collected for long, a new one begins. */
export const trackers: Feature = ({ platform, gateway }) => {
  const collected = exampleOf('/me/progress-trackers').answer as readonly Tracker[]
  const mine = ({ req, json, var: { member } }: MemberContext) => {
    const [litres, others] = hasEverything(member) ? [36, collected] : [0, []]
    const code = req.query('code')
    const all = [towardsBonus(litres), ...others].filter((one) => !code || one.code === code)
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
