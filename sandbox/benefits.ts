import { type Feature, invalid, notFound } from './backEnds.ts'
import { day, hasEverything, type Member } from './store.ts'

interface Sample {
  code: string
  name: string
  description?: string
  picture: string
  limit?: number
  /** Comes by itself. */
  automatic?: true
}
interface Pool {
  id: number
  code: string
  tier?: string
  limit: number
  /** From the tier on that the member still has to reach. */
  later?: true
  benefits: readonly Sample[]
}

const pools: readonly Pool[] = [
  {
    id: 21,
    code: 'ACTIVE_CHOICE',
    tier: 'ACTIVE',
    limit: 3,
    benefits: [
      {
        code: 'BENEFIT_WASH',
        name: 'Eine Wagenwäsche im Monat',
        description: 'Jedes Programm, an jeder Station mit Waschanlage. Zeig vor dem Bezahlen deine Karte.',
        picture: 'wash',
        limit: 1,
      },
      {
        code: 'BENEFIT_DRINK',
        name: 'Kaffee zum Tanken',
        description:
          'Ein Heißgetränk (0,2 l) zu jeder Tankfüllung ab 30 Litern. Du kannst den Vorteil mehrmals nehmen.',
        picture: 'coffee',
        limit: 5,
      },
      { code: 'BENEFIT_BIRTHDAY', name: '500 Punkte zum Geburtstag', picture: 'points', automatic: true },
    ],
  },
  {
    id: 22,
    code: 'SPORT_CHOICE',
    tier: 'SPORT',
    limit: 2,
    later: true,
    benefits: [
      {
        code: 'BENEFIT_BREAKDOWN',
        name: 'Pannenhilfe in ganz Europa',
        description: 'Ein Anruf, und wir schicken jemanden: rund um die Uhr.',
        picture: 'tools',
      },
      { code: 'BENEFIT_DOUBLE', name: 'Jeden Sonntag doppelte Punkte', picture: 'double' },
    ],
  },
  {
    id: 30,
    code: 'WELCOME',
    limit: 1,
    benefits: [
      {
        code: 'BENEFIT_LANDKOST',
        name: 'Gratis-Lieferung von Landkost',
        description: 'Für deine erste Bestellung beim Partner.',
        picture: 'landkost',
      },
    ],
  },
]

interface Choice {
  benefitId: number
  rewardCode: string
  benefitPoolId: number
  selectedBy: 'M' | 'A'
  startDate: string
  endDate: string
  selectionDate: string
  switchAvailableDate: string | null
  cancelable: boolean
}

/** What the tiers bring, and what each member has chosen of it. */
export const benefits: Feature = ({ platform, store }) => {
  let latest = 8800
  const choice = (pool: Pool, { code, automatic }: Sample): Choice => ({
    benefitId: latest++,
    rewardCode: code,
    benefitPoolId: pool.id,
    selectedBy: automatic ? 'A' : 'M',
    startDate: day(0),
    endDate: day(365),
    selectionDate: day(0),
    switchAvailableDate: automatic ? null : day(0),
    cancelable: !automatic,
  })
  const chosen = (member: Member) =>
    store.of(member, 'benefits', () =>
      pools
        .filter(({ later }) => !later)
        .flatMap((pool) =>
          pool.benefits
            .filter(({ code, automatic }) => automatic || (hasEverything(member) && code === 'BENEFIT_WASH'))
            .map((sample) => choice(pool, sample)),
        ),
    )
  /** What counts towards a limit: what comes by itself doesn't. */
  const used = (member: Member, pool: Pool, code?: string) =>
    chosen(member).filter(
      (one) => one.benefitPoolId === pool.id && one.selectedBy === 'M' && (!code || one.rewardCode === code),
    ).length

  const mayChoose = (member: Member, pool: Pool, { code, limit = 1, automatic }: Sample, count = 1) =>
    !pool.later && !automatic && used(member, pool) + count <= pool.limit && used(member, pool, code) + count <= limit

  platform.get('/me/benefit-pools', ({ json, var: { member } }) =>
    json(
      pools.map((pool) => ({
        benefitPoolDefinitionId: pool.id,
        benefitPoolId: pool.id,
        schemaCode: pool.tier ? 'RUVO_STATUS' : null,
        tierCode: pool.tier ?? null,
        benefitPoolCode: pool.code,
        limit: pool.limit,
        limitUsed: used(member, pool),
        selectable: !pool.later,
        status: pool.later ? 'P' : 'A',
        availableTo: day(365),
        availableBenefits: pool.benefits.map((sample) => ({
          rewardCode: sample.code,
          rewardType: 'S',
          rewardName: sample.name,
          rewardDescription: sample.description,
          availableTo: day(365),
          limit: sample.limit ?? 1,
          limitUsed: used(member, pool, sample.code),
          selectable: mayChoose(member, pool, sample),
          status: 'A',
          firstSmallImageSflId: `benefits/${sample.picture}.webp`,
          resources: [{ type: 'L', name: sample.name, resourceId: `benefits/${sample.picture}-large.webp` }],
        })),
      })),
    ),
  )

  platform.get('/me/chosen-benefits', ({ json, var: { member } }) => json(chosen(member)))

  platform.post('/me/chosen-benefits', async ({ req, body, var: { member } }) => {
    const { benefitPoolCode, rewardCode, count } = await req.json()
    const pool = pools.find(({ code }) => code === benefitPoolCode)
    const sample = pool?.benefits.find(({ code }) => code === rewardCode)
    if (!pool || !sample) throw notFound()
    if (!mayChoose(member, pool, sample, count)) throw invalid('So viele kannst du davon nicht auswählen.')
    for (let at = 0; at < count; at++) chosen(member).push(choice(pool, sample))
    return body(null, 204)
  })

  platform.delete('/me/chosen-benefits/:id', ({ req, body, var: { member } }) => {
    const all = chosen(member)
    const at = all.findIndex(({ benefitId, cancelable }) => cancelable && String(benefitId) === req.param('id'))
    if (at < 0) throw notFound()
    all.splice(at, 1)
    return body(null, 204)
  })
}
