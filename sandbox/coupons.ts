import { cardPicture } from '../assets/draw.ts'
import { type Feature, invalid, notFound } from './backEnds.ts'
import { day, hasNothing, type Member, type Store } from './store.ts'

const pictures: Record<string, [icon: string, colours: readonly [ground: string, shade: string, tone: string]]> = {
  wash: ['car-profile', ['#DCEAFF', '#B1D3FF', '#FFFFFF']],
  tyre: ['tire', ['#0C479D', '#1F5DB8', '#B1D3FF']],
  coffee: ['coffee', ['#FBE3D3', '#F8C9AB', '#F37427']],
  cookie: ['cookie', ['#FDF1C6', '#FAD961', '#F37427']],
  ice: ['popsicle', ['#DDF3EA', '#B4E3CF', '#F37427']],
  lemonade: ['pint-glass', ['#FDF1C6', '#FAD961', '#B1D3FF']],
  gift: ['gift', ['#DCEAFF', '#B1D3FF', '#F37427']],
}

interface Sample {
  type: string
  name: string
  picture: keyof typeof pictures
  /** Days from now. */
  expires?: number
  description: string
  requiresActivation?: boolean
}

const samples: readonly Sample[] = [
  {
    type: 'WASH_HALF_PRICE',
    name: 'Premium-Wäsche zum halben Preis',
    picture: 'wash',
    expires: 45,
    description:
      'Gilt für das Programm „Premium“ mit Unterbodenwäsche und Glanztrocknung. Zeig vor dem Bezahlen an der Kasse deine Karte.',
  },
  {
    type: 'TYRE_CHECK',
    name: 'Reifencheck gratis',
    picture: 'tyre',
    expires: 92,
    description:
      'Wir messen Profiltiefe und Luftdruck aller vier Reifen. Komm dafür werktags zwischen 9 und 17 Uhr an eine Station mit Werkstatt.',
  },
  {
    type: 'BREAKFAST_DRINK',
    name: 'Heißgetränk gratis zum Frühstück',
    picture: 'coffee',
    expires: 30,
    requiresActivation: true,
    description:
      'Kauf vor 11 Uhr ein belegtes Brötchen, und Kaffee, Cappuccino oder Tee (0,2 l) gibt es gratis dazu. Aktiviere den Coupon und zeig an der Kasse deine Karte. Einmal einlösbar an allen Stationen mit Bistro.',
  },
  {
    type: 'COOKIES',
    name: '2 Cookies zum Preis von einem',
    picture: 'cookie',
    expires: 61,
    requiresActivation: true,
    description: 'Such dir zwei Cookies aus: Der günstigere geht auf uns.',
  },
  {
    type: 'ICE',
    name: 'Eis am Stiel für 1 €',
    picture: 'ice',
    expires: 92,
    requiresActivation: true,
    description: 'Gilt für alle Sorten aus der Truhe bis 2,50 €.',
  },
  {
    type: 'LEMONADE',
    name: 'Limo 0,5 l gratis',
    picture: 'lemonade',
    expires: 120,
    requiresActivation: true,
    description: 'Zu jeder Tankfüllung ab 30 Litern. Pfand kommt dazu.',
  },
  {
    type: 'WELCOME_GIFT',
    name: 'Ein Geschenk zum Start',
    picture: 'gift',
    description: 'Hol dir an der Kasse deinen Eiskratzer ab. Solange der Vorrat reicht.',
  },
  {
    type: 'REWARD_10',
    name: '10 % Rabatt auf Prämien',
    picture: 'gift',
    expires: 180,
    description: 'Gilt für den Teil des Preises, den du in Euro bezahlst. Wähl den Coupon bei deiner Bestellung aus.',
  },
]

const issue = (member: Member) =>
  hasNothing(member)
    ? []
    : samples.map(({ type, name, picture, expires, description, requiresActivation = false }, at) => {
        const id = member.id * 10 + at
        return {
          id,
          couponNumber: `29000${id}`,
          expiryDate: expires === undefined ? null : day(expires),
          type,
          typeName: name,
          status: 'I',
          statusName: 'Ausgegeben',
          description,
          smallImageId: `coupons/${picture}.svg`,
          largeImageId: `coupons/${picture}.svg`,
          customerId: member.id,
          active: !requiresActivation,
          requiresActivation,
        }
      })

export const couponsOf = (store: Store, member: Member) => store.of(member, 'coupons', issue)

export const coupons: Feature = ({ platform, store }) => {
  const of = (member: Member) => couponsOf(store, member)
  const find = (member: Member, id: string) => {
    const coupon = of(member).find((one) => String(one.id) === id)
    if (!coupon) throw notFound()
    return coupon
  }

  platform.get('/me/coupons', ({ req, json, var: { member } }) => {
    const all = of(member).filter(({ status }) => status === (req.query('status') ?? status))
    // As in life, a list tells less than the coupon itself.
    const answer = all.map(({ description: _, largeImageId: __, ...rest }) => rest)
    return json(answer, 200, { 'X-Total-Count': String(answer.length) })
  })

  platform.get('/me/coupons/:id', ({ req, json, var: { member } }) => json(find(member, req.param('id'))))

  platform.post('/me/coupons/:id/activate', ({ req, body, var: { member } }) => {
    const coupon = find(member, req.param('id'))
    if (coupon.expiryDate && coupon.expiryDate < day(0)) throw invalid('Der Coupon ist abgelaufen.')
    coupon.active = true
    return body(null, 204)
  })

  platform.post('/me/coupons/:id/deactivate', ({ req, body, var: { member } }) => {
    find(member, req.param('id')).active = false
    return body(null, 204)
  })

  platform.get('/files/coupons/:file', ({ req, body }) => {
    const picture = pictures[req.param('file').replace('.svg', '')]
    if (!picture) throw notFound()
    return body(cardPicture(...picture), 200, { 'content-type': 'image/svg+xml', 'cache-control': 'max-age=86400' })
  })
}
