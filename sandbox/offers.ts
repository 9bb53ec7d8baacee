import { type Feature, notFound } from './backEnds.ts'
import { offersAt } from './stations.ts'
import { day, hasEverything, type Member } from './store.ts'

interface Sample {
  code: string
  name: string
  picture: string
  description: string
  partner?: string
  advertProbability?: number
  expires?: number
  interactive?: boolean
  personal?: boolean
  surveyCode?: string
  /** What the member has to do, how often, and how often one who has everything has done it. */
  goal?: { unit: string; done: number; of: number }
}

const samples: readonly Sample[] = [
  {
    code: 'OFFER_WASH_5',
    name: 'Fünfmal waschen, einmal gratis',
    picture: 'wash',
    description: 'Nach fünf Wäschen schenken wir dir die sechste. Es zählt jedes Programm, an jeder Station.',
    advertProbability: 1,
    expires: 180,
    personal: true,
    goal: { unit: 'Wäschen', done: 3, of: 5 },
  },
  {
    code: 'OFFER_LITRES',
    name: '200 Liter tanken, 500 Punkte extra',
    picture: 'fuel',
    description: 'Tanke bis zum Ende der Aktion 200 Liter und bekomme 500 Punkte dazu.',
    advertProbability: 2,
    expires: 60,
    goal: { unit: 'Liter', done: 124, of: 200 },
  },
  {
    code: 'OFFER_FEEDBACK',
    name: '50 Punkte für deine Meinung',
    picture: 'surveys',
    description: 'Sag uns, wie dir unser Kaffee schmeckt: eine Frage, eine halbe Minute.',
    advertProbability: 3,
    expires: 365,
    surveyCode: 'SURVEY_SHOP',
  },
  {
    code: 'OFFER_APP',
    name: '100 Punkte für zwölf Antworten',
    picture: 'surveys',
    description: 'Sag uns, wie dir die App gefällt: zwölf kurze Fragen.',
    advertProbability: 5,
    expires: 365,
    surveyCode: 'SURVEY_APP',
  },
  {
    code: 'OFFER_BREAKFAST',
    name: 'Eine Woche doppelte Punkte aufs Frühstück',
    picture: 'coffee',
    description:
      'Aktiviere das Angebot und zeig an der Kasse deine Karte: Sieben Tage lang zählen Brötchen, Kaffee und Säfte vor 11 Uhr doppelt.',
    advertProbability: 4,
    expires: 30,
    personal: true,
  },
  {
    code: 'OFFER_LANDKOST',
    name: 'Gemüsekiste mit 300 Punkten',
    picture: 'landkost',
    description: 'Bestell deine erste Gemüsekiste bei Landkost und bekomme 300 Punkte.',
    partner: 'LANDKOST',
  },
  {
    code: 'OFFER_DOUBLE',
    name: 'Doppelte Punkte zum Jahresende',
    picture: 'double',
    description: 'Vom 27. bis zum 31. Dezember zählt jeder Einkauf doppelt. Du musst nichts dafür tun.',
    interactive: false,
  },
]

const toOffer = ({ picture, expires, surveyCode, goal, partner = 'RUVO', interactive = true, ...rest }: Sample) => ({
  ...rest,
  partner,
  interactive,
  smallImageId: `offers/${picture}.webp`,
  largeImageId: `offers/${picture}-large.webp`,
  endDate: expires === undefined ? null : day(expires),
  status: 'A',
  statusName: 'Aktiv',
  surveyCode,
  required: !!surveyCode,
  ruleCode: goal && `RULE_${rest.code}`,
})

/** The programme's own offers, and those of its partner. */
export const offers: Feature = ({ platform, gateway, store }) => {
  /** When the member accepted which; one who is new has accepted none. */
  const accepted = (member: Member) =>
    store.of(
      member,
      'acceptedOffers',
      () =>
        new Map<string, string>(
          hasEverything(member) ? samples.filter(({ goal }) => goal).map(({ code }) => [code, day(-20)]) : [],
        ),
    )
  const asked = <T extends { code: string }>(all: readonly T[], { code, locationIds }: Record<string, string>) => {
    const there = locationIds && offersAt(locationIds.split(',').map(Number))
    return all.filter((offer) => (!code || offer.code === code) && (!there || there.includes(offer.code)))
  }

  platform.get('/offers', ({ req, json }) =>
    json(asked(samples.filter(({ personal }) => !personal).map(toOffer), req.query())),
  )
  platform.get('/me/my-offers', ({ req, json, var: { member } }) => {
    const dates = accepted(member)
    const all = samples.map((sample) => ({ ...toOffer(sample), optedInDate: dates.get(sample.code) ?? null }))
    return json(asked(all, req.query()))
  })
  platform.post('/me/accepted-offers', async ({ req, body, var: { member } }) => {
    const { code } = await req.json()
    if (!samples.some((sample) => sample.code === code)) throw notFound()
    accepted(member).set(code, new Date().toISOString())
    return body(null, 204)
  })
  platform.get('/me/progress-trackers', ({ req, json, var: { member } }, next) => {
    if (req.query('isRecognitionProgress') !== 'false') return next()
    const counted = samples.flatMap(({ code, goal }) => (goal && accepted(member).has(code) ? [{ code, goal }] : []))
    return json(
      counted.map(({ code, goal: { unit, done, of } }) => {
        const currentValue = hasEverything(member) ? done : 0
        return {
          code,
          transactionRuleCode: `RULE_${code}`,
          currentValue,
          currentValueText: `${currentValue} ${unit}`,
          maxValue: of,
        }
      }),
    )
  })

  /** What the partner offers comes from the examples; what a member has taken up, from him. */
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
