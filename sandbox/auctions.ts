import { type Feature, invalid, notFound } from './backEnds.ts'
import { balanceOf } from './points.ts'

interface Bid {
  customerId: number
  value: number
  date: string
}

interface Auction {
  code: string
  name: string
  description: string
  /** In hours from when the back ends have started. */
  starts: number
  ends: number
  openingPrice: number
  bidStep: number
  minimumSalePrice?: number
  /** Another member bids against ours, a few seconds later and up to this many points. */
  rivalLimit: number
  bids: readonly [customerId: number, value: number][]
  reward: { code: string; name: string; type: string; pictures: readonly string[] }
}

const [erika, rival] = [100234, 100236]
const samples: readonly Auction[] = [
  {
    code: 'AUCTION_BIKE',
    name: 'Faltrad',
    description:
      '<p>20 Zoll, 7 Gänge, 12 kg: passt gefaltet in jeden Kofferraum.</p><p>Mit Tasche, Beleuchtung und einem Schloss. Du holst es an einer Station deiner Wahl ab, oder wir liefern es dir nach Hause.</p>',
    starts: -96,
    ends: 240,
    openingPrice: 1000,
    bidStep: 100,
    minimumSalePrice: 1500,
    rivalLimit: 0,
    bids: [
      [rival, 1600],
      [erika, 1700],
    ],
    reward: { code: 'FOLDING_BIKE', name: 'Faltrad 20 Zoll', type: 'C', pictures: ['bike', 'bike-folded'] },
  },
  {
    code: 'AUCTION_ESPRESSO',
    name: 'Espressomaschine',
    description: '<p>Mit Siebträger, Milchdüse und <b>einem Kilo Bohnen</b> aus unserem Bistro.</p>',
    starts: -48,
    ends: 72,
    openingPrice: 800,
    bidStep: 50,
    rivalLimit: 1500,
    bids: [
      [erika, 1000],
      [rival, 1050],
    ],
    reward: { code: 'ESPRESSO_MACHINE', name: 'Espressomaschine mit Siebträger', type: 'C', pictures: ['espresso'] },
  },
  {
    code: 'AUCTION_COAST',
    name: 'Verlängertes Wochenende an der Ostsee für zwei Personen mit Halbpension und Tankgutschein',
    description: '<p>Drei Nächte mit Halbpension.</p>',
    starts: -2,
    ends: 160,
    openingPrice: 2000,
    bidStep: 100,
    rivalLimit: 0,
    bids: [],
    reward: { code: 'COAST_WEEKEND', name: 'Wochenende an der Ostsee', type: 'V', pictures: ['coast'] },
  },
  {
    code: 'AUCTION_CONCERT',
    name: 'Zwei Konzertkarten',
    description: '<p>Stehplätze vor der Bühne.</p>',
    starts: 190,
    ends: 480,
    openingPrice: 500,
    bidStep: 50,
    rivalLimit: 0,
    bids: [],
    reward: { code: 'CONCERT_TICKETS', name: 'Konzertkarten', type: 'V', pictures: [] },
  },
  {
    code: 'AUCTION_DASHCAM',
    name: 'Dashcam',
    description: '<p>Nimmt vorn und hinten auf.</p>',
    starts: -720,
    ends: -500,
    openingPrice: 500,
    bidStep: 100,
    rivalLimit: 0,
    bids: [
      [rival, 1700],
      [erika, 1800],
    ],
    reward: { code: 'DASHCAM', name: 'Dashcam', type: 'C', pictures: ['dashcam'] },
  },
  {
    code: 'AUCTION_TOOLS',
    name: 'Werkzeugkoffer',
    description: '<p>128 Teile.</p>',
    starts: -720,
    ends: -500,
    openingPrice: 300,
    bidStep: 50,
    rivalLimit: 0,
    bids: [
      [erika, 600],
      [rival, 700],
    ],
    reward: { code: 'TOOLS', name: 'Werkzeugkoffer', type: 'C', pictures: ['tools'] },
  },
]

/** Points for things: the members bid against each other, and the highest bid wins. */
export const auctions: Feature = ({ platform, store }) => {
  const now = Date.now()
  const after = (hours: number) => now + hours * 60 * 60 * 1000
  const all = samples.map((sample) => ({
    ...sample,
    bids: sample.bids.map(([customerId, value], at): Bid => {
      const date = new Date(after(Math.min(sample.ends, -1) - sample.bids.length + at))
      return { customerId, value, date: date.toISOString() }
    }),
  }))
  type Running = (typeof all)[number]

  const hasEnded = ({ ends }: Running) => Date.now() > after(ends)
  const answer = (auction: Running) => {
    const { code, name, description, starts, ends, openingPrice, bidStep, minimumSalePrice, bids, reward } = auction
    const last = bids.at(-1)
    const { pictures, ...rest } = reward
    const picture = (type: string) => (file: string) => ({ type, name, resourceId: `auctions/${file}-${type}.webp` })
    return {
      code,
      name,
      description,
      ...(hasEnded(auction) ? { status: 'F', statusName: 'Beendet' } : { status: 'A', statusName: 'Läuft' }),
      startDate: new Date(after(starts)).toISOString(),
      endDate: new Date(after(ends)).toISOString(),
      openingPrice,
      bidStep,
      minimumSalePrice,
      currentMaxBid: last?.value ?? null,
      winnerCustomerId: last?.customerId ?? null,
      numberOfBidders: new Set(bids.map(({ customerId }) => customerId)).size || null,
      reward: { ...rest, resources: [...pictures.map(picture('L')), ...pictures.slice(0, 1).map(picture('S'))] },
    }
  }
  const find = (code: string) => {
    const auction = all.find((one) => one.code === code)
    if (!auction) throw notFound()
    return auction
  }
  const bid = (auction: Running, customerId: number, value: number) =>
    auction.bids.push({ customerId, value, date: new Date().toISOString() })

  platform.get('/me/available-auctions', ({ req, json }) =>
    json(all.map(answer).filter(({ status }) => status === (req.query('status') ?? status))),
  )
  platform.get('/me/won-auctions', ({ json, var: { member } }) => {
    const won = all.filter((auction) => hasEnded(auction) && auction.bids.at(-1)?.customerId === member.id)
    return json(won.map(({ code, name }) => ({ code, name })))
  })
  platform.get('/me/auctions/:code', ({ req, json }) => json(answer(find(req.param('code')))))
  platform.get('/me/auctions/:code/bids', ({ req, json, var: { member } }) => {
    const own = find(req.param('code')).bids.filter(({ customerId }) => customerId === member.id)
    const latest = own.toReversed().slice(0, Number(req.query('maxResults') ?? own.length))
    return json(latest.map(({ value, date }) => ({ value, date })))
  })

  platform.post('/me/auctions/:code/bid', async ({ req, body, var: { member } }) => {
    const auction = find(req.param('code'))
    const { points } = await req.json()
    const highest = auction.bids.at(-1)?.value
    const least = highest === undefined ? auction.openingPrice : highest + auction.bidStep
    if (hasEnded(auction) || Date.now() < after(auction.starts)) throw invalid('Diese Auktion läuft gerade nicht.')
    if (!Number.isInteger(points) || points < least) throw invalid(`Bitte biete mindestens ${least} Punkte.`)
    if (points > balanceOf(store, member).POINTS) throw invalid('Dafür hast du nicht genug Punkte.')
    bid(auction, member.id, points)
    const next = points + auction.bidStep
    if (next <= auction.rivalLimit)
      setTimeout(() => auction.bids.at(-1)?.value === points && bid(auction, rival, next), 8000).unref()
    return body(null, 204)
  })
}
