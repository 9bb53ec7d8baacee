import { exampleOf } from './examples.ts'
import { day } from './store.ts'

export interface Plan {
  code: string
  paymentVariant: string
  points?: number | null
  maxPoints?: number | null
  money?: number | null
  maxMoney?: number | null
  [detail: string]: unknown
}

export interface Reward {
  code: string
  name: string
  deliveryMethod: string
  pricePlans: readonly Plan[]
  orderLimits?: readonly { orderLimit: number }[]
  firstSmallImageSflId?: string | null
  assignedTagCodes?: readonly string[]
  [detail: string]: unknown
}

const deliveries = { H: 'Lieferung nach Hause', E: 'Per E-Mail', L: 'Nur an der Station' }

export const categories = [
  ['R_TRAVEL', 'Unterwegs', null, 'travel'],
  ['R_MUGS', 'Becher und Flaschen', 'R_TRAVEL', 'mug'],
  ['R_CAR', 'Rund ums Auto', 'R_TRAVEL', 'brands'],
  ['R_OUTDOOR', 'Draußen', 'R_TRAVEL', 'mountains'],
  ['R_VOUCHERS', 'Gutscheine', null, 'voucher'],
  ['R_HOME', 'Zuhause', null, 'flowers'],
  ['R_GOOD', 'Gutes tun', null, null],
].map(([code, name, parentCategoryCode, picture]) => ({
  code: code!,
  name,
  parentCategoryCode,
  imageId: picture && `categories/${picture}.webp`,
}))

type Price = readonly [variant: 'P' | 'S' | 'D', points: number, money?: number, maxPoints?: number]

const reward = (
  code: string,
  name: string,
  category: string,
  delivery: keyof typeof deliveries,
  prices: readonly Price[],
  description: string,
  more: object = {},
): Reward => ({
  code,
  name,
  description: `<p>${description}</p>`,
  status: 'A',
  type: delivery === 'E' ? 'V' : 'C',
  deliveryMethod: delivery,
  deliveryMethodName: deliveries[delivery],
  firstSmallImageSflId: `rewards/${code.toLowerCase()}.webp`,
  resources: [{ type: 'L', name, resourceId: `rewards/${code.toLowerCase()}-large.webp` }],
  mobileDisplayed: true,
  partner: 'RUVO',
  // As the platform writes it where the editors have set none.
  advertProbability: 2 ** 63,
  categories: categories.filter((one) => one.code === category).map((one) => ({ code: one.code, name: one.name })),
  pricePlans: prices.map(([paymentVariant, points, money, maxPoints], at) => ({
    code: `PLAN_${code}_${at}`,
    channel: 'O',
    status: 'A',
    paymentVariant,
    pointType: 'POINTS',
    pointTypeName: 'Punkte',
    points,
    ...(maxPoints ? { maxPoints, money: 0, maxMoney: money } : { money }),
    ...(money && { currency: 'EUR', currencySymbol: '€' }),
  })),
  ...more,
})

/** What members can get for their points. */
export const catalogue: readonly Reward[] = [
  ...(exampleOf('/me/rewards').answer as readonly Reward[]),
  reward(
    'BOTTLE',
    'Trinkflasche 750 ml',
    'R_MUGS',
    'H',
    [
      ['P', 1200],
      ['S', 400, 7.99],
    ],
    'Aus Edelstahl, dicht auch im Rucksack.',
  ),
  reward(
    'PHONE_MOUNT',
    'Handyhalterung fürs Auto',
    'R_CAR',
    'H',
    [['P', 900]],
    'Hält an jedem Lüftungsgitter und lässt sich mit einer Hand bedienen.',
  ),
  reward(
    'TOOLS',
    'Werkzeugkoffer, 94-teilig, mit Ratschen und Bits in zwei Größen',
    'R_CAR',
    'H',
    [
      ['S', 2000, 29.99],
      ['P', 6500],
    ],
    'Alles für den Reifenwechsel und für das nächste Regal.',
    { advertProbability: 5 },
  ),
  reward(
    'FLASHLIGHT',
    'Taschenlampe mit Kurbel',
    'R_OUTDOOR',
    'H',
    [['P', 650]],
    'Leuchtet 20 Minuten nach einer Minute Kurbeln.',
    { orderLimits: [{ schemaCode: 'RUVO_STATUS', tierCode: 'SPORT', orderLimit: 1 }] },
  ),
  reward(
    'BACKPACK',
    'Rucksack 22 l',
    'R_OUTDOOR',
    'H',
    [['D', 800, 32, 4000]],
    'Mit Regenhülle und Fach für die Flasche.',
  ),
  reward(
    'WASH_VOUCHER',
    'Gutschein Premium-Wäsche',
    'R_VOUCHERS',
    'E',
    [['P', 1400]],
    'Einlösbar an allen Stationen mit Waschanlage.',
  ),
  reward(
    'CONCERT',
    'Konzertkarte „Sommer am Fluss“',
    'R_VOUCHERS',
    'E',
    [['S', 1000, 15]],
    'Stehplatz, freie Fahrt mit Bus und Bahn inbegriffen.',
    { endDate: `${day(60)}T21:59:59+00` },
  ),
  reward('CUPS', 'Zwei Espressotassen', 'R_HOME', 'H', [['P', 700]], 'Steingut, von Hand glasiert.', {
    assignedTagCodes: ['Kaffee'],
  }),
  reward('FLOWERS', 'Wildblumen für den Balkon', 'R_HOME', 'H', [['P', 300]], 'Samen für zwei Quadratmeter Sommer.'),
  reward('TREES', 'Fünf Bäume pflanzen', 'R_GOOD', 'E', [['P', 500]], 'Wir pflanzen sie im Herbst in der Eifel.', {
    forCharity: true,
  }),
]
