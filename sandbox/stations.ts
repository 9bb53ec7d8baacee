/*
 * Makes up a network of petrol stations and serves it through routes for search, lookup,
 * attributes, pictures, favourites and distances. Three stations are written out; for the others
 * `spread` shares out consecutive numbers among the towns and `build` turns each number into a
 * station. `stations` does this on its first call and keeps the list, which the routes then
 * filter. They answer with the short form from `listed` or the full one from `whole`, which
 * extends it. Only the favourites belong to a member, and they live in the store.
 */
import { ring, svg } from '../assets/draw.ts'
import { icon } from '../assets/icons.ts'
import { stationPicture } from '../assets/stationPicture.ts'
import { type Feature, invalid, notFound, Refusal } from './backEnds.ts'
import { besideStreet } from './map.ts'
import type { Member, Store } from './store.ts'
import { chance, distance, moved, type Place, type Town, towns } from './towns.ts'

/** What a member sees of a station in a list. */
interface Station extends Place {
  /**
   * The known stations have 4711 to 4713 and the built ones start at 5000, so no id occurs twice.
   * The last three digits also decide details such as the number of pumps.
   */
  id: number
  code: string
  name: string
  status: 'O' | 'T' | 'C'
  street: string
  house: string
  postalCode: string
  city: string
  /** Of the attributes below. */
  offers: readonly string[]
  /** Whether one can pay with the app: not all that offer it are ready for it. */
  pays: boolean
  /**
   * If true, `whole` sends an empty list of opening hours.
   */
  alwaysOpen: boolean
}

/**
 * The name, then the drawing for those that have one. The order counts: the position is the
 * `order` in the image dictionary and part of the seed for a built station's offers, so a new
 * entry in the middle shifts both.
 */
const attributes = {
  Fuel_SuperE10: ['Super E10'],
  Fuel_Super: ['Super'],
  Fuel_SuperPlus: ['Super Plus'],
  Fuel_Diesel: ['Diesel'],
  Fuel_Electric: ['Strom'],
  Service_MP_16: ['Mobil bezahlen', 'device-mobile'],
  Service_CarWash: ['Wagenwäsche', 'car-profile'],
  Service_Shop: ['Shop', 'shopping-bag'],
  Service_Bistro: ['Bistro', 'coffee'],
  Service_Air: ['Luft und Wasser', 'wind'],
  Service_Toilet: ['Kunden-WC', 'toilet'],
  Service_Parcel: ['Paketshop', 'package'],
} as const
type Attribute = keyof typeof attributes
const codes = Object.keys(attributes) as Attribute[]
/** The brand's stations and the platform's own spell them apart. */
const spellings = (code: string) => [code, code.toUpperCase()]

const everything = codes.filter((code) => code !== 'Fuel_Electric' && code !== 'Service_Parcel')
/**
 * Towns within 38 km of here get the denser share of stations.
 */
const cologne = { latitude: 50.9375, longitude: 6.9603 }

/** Those in the members' history. The first is where one can pay at the pump. */
const known: readonly Station[] = [
  {
    id: 4711,
    code: '1001',
    name: 'Ruvo Köln-Porz',
    street: 'Frankfurter Straße',
    house: '480',
    postalCode: '51145',
    city: 'Köln',
    latitude: 50.8871,
    longitude: 7.0603,
    status: 'O',
    offers: everything,
    pays: true,
    alwaysOpen: false,
  },
  {
    id: 4712,
    code: '1002',
    name: 'Ruvo Köln-Deutz',
    street: 'Siegburger Straße',
    house: '114',
    postalCode: '50679',
    city: 'Köln',
    latitude: 50.9331,
    longitude: 6.9787,
    status: 'O',
    offers: everything,
    pays: true,
    alwaysOpen: true,
  },
  {
    id: 4713,
    code: '1003',
    name: 'Ruvo Bonn-Beuel',
    street: 'Sankt Augustiner Straße',
    house: '51',
    postalCode: '53225',
    city: 'Bonn',
    latitude: 50.7389,
    longitude: 7.1256,
    status: 'O',
    offers: everything.filter((code) => code !== 'Service_MP_16'),
    pays: false,
    alwaysOpen: false,
  },
]

const streets =
  'Lindenallee,Hafenstraße,Nordring,Weseler Straße,Kanalstraße,Bahnhofstraße,Am Stadtpark,Industriestraße,Südring,Bergstraße,Mühlenweg,Hauptstraße,Ulmenweg,Am Kreuzfeld,Gartenstraße,Westtangente,Rheinallee,Schillerstraße,Zum Gewerbepark,Alte Landstraße'.split(
    ',',
  )
/** Where the postal codes of a region begin, by its number in the towns' list. */
const zones: Readonly<Record<string, number>> = {
  ...{ '01': 70, '02': 80, '03': 28, '04': 20, '05': 60, '06': 30, '07': 50, '08': 55 },
  ...{ '09': 66, '10': 24, '11': 14, '12': 18, '13': 1, '14': 39, '15': 99, '16': 10 },
}

function build(number: number, town: Town): Station {
  // Each station has 31 seeds to itself, and `what` picks one. Offers use 20 + position, so the
  // twelfth attribute takes 31, which is the next station's 0 and unused. A thirteenth would take
  // 32, the seed of the next station's street.
  const random = (what: number) => chance(number * 31 + what)
  const street = streets[Math.floor(random(1) * streets.length)]!
  // Grows with the root of the population: 10,000 people give 900 + 100 * 9 = 1800, a million give
  // 9900. The draw below scales the radius and not the area, so even draws crowd the stations
  // towards the middle.
  const reach = 900 + Math.sqrt(town.population) * 9
  const [direction, far] = [random(2) * 2 * Math.PI, random(3) * reach]
  // Decides whether paying by app is offered. The field `pays` needs a second draw as well.
  const pays = random(4) < 0.4
  return {
    id: 5000 + number,
    code: String(1100 + number),
    name: `Ruvo ${street}`,
    street,
    house: String(1 + Math.floor(random(5) * 240)),
    postalCode: String((zones[town.region] ?? 50) * 1000 + Math.floor(random(6) * 999)).padStart(5, '0'),
    city: town.name,
    ...besideStreet(moved(town, Math.cos(direction) * far, Math.sin(direction) * far)),
    status: random(7) < 0.92 ? 'O' : random(8) < 0.8 ? 'T' : 'C',
    offers: codes.filter((code, at) =>
      code === 'Service_MP_16' ? pays : /Fuel_(Super|SuperE10|Diesel)$/.test(code) || random(20 + at) < 0.55,
    ),
    pays: pays && random(9) < 0.9,
    alwaysOpen: random(10) < 0.3,
  }
}

/** So many stations in these towns, more in the larger ones. */
function spread(count: number, first: number, among: readonly Town[]) {
  // Less than in proportion: ten times the people weigh about five times as much.
  const weight = ({ population }: Town) => population ** 0.7
  // One station is due for each `step` of weight. With weights 1 and 3 and a count of 2, the step
  // is 2 and `owed` starts at 1: the first town brings it to 2 and gets a station, the second
  // brings it from 0 to 3 and gets the other, and 1 is left over.
  const step = among.reduce((sum, town) => sum + weight(town), 0) / count
  const built: Station[] = []
  // The half step in hand keeps a rounding error in the sums from costing the last station. What a
  // town leaves over passes to the next, so small towns can share one.
  let owed = step / 2
  for (const town of among)
    for (owed += weight(town); owed >= step && built.length < count; owed -= step)
      built.push(build(first + built.length, town))
  return built
}

/**
 * Every caller gets this same array, so it must not be sorted or changed in place.
 */
let all: readonly Station[] | undefined
/** Every station of the programme: some 3,000, about 500 of them where the members live. */
export function stations() {
  if (!all) {
    const near = (town: Town) => distance(town, cologne) < 38_000
    const large = towns().filter(({ population, isQuarter }) => population > 5000 && !isQuarter)
    // The ranges 0 to 499 and from 500 on must not overlap, because ids and codes are derived from
    // the numbers. If the first count grows, the second start has to move with it.
    all = [
      ...known,
      ...spread(500, 0, large.filter(near)),
      ...spread(
        2500,
        500,
        large.filter((town) => !near(town)),
      ),
    ]
  }
  return all
}

/**
 * Takes the code, not the id, and gives undefined if no station has it.
 */
export const station = (code: string) => stations().find((one) => one.code === code)

/** As a booking names it. */
export const booked = known.map(({ id, code, name }) => ({ locationId: id, location: code, locationName: name }))

const statuses = { O: 'Geöffnet', T: 'Vorübergehend geschlossen', C: 'Aufgegeben' }

/** How many pumps take payments there. */
const pumpsOf = ({ id, pays }: Station) => (pays ? 4 + ((id % 1000) % 4) : 0)

/** As a list tells it. */
function listed(station: Station) {
  // A station that takes payments also gets the terminal's fields and a pump count; for the others
  // these keys are absent, not null. The count is 4 plus a remainder, so 4711 has 4 + 711 % 4 = 7
  // pumps, and `whole` lists just as many.
  const { id, code, name, pays, offers, status, street, house, postalCode, city, latitude, longitude } = station
  return {
    id,
    code,
    name,
    status,
    statusName: statuses[status],
    type: 'FS',
    typeName: 'Tankstelle',
    partnerCode: 'RUVO',
    partnerName: 'Ruvo Tankstellen',
    locationImageId: `stations/${code}.webp`,
    mobilePaymentEnabled: pays,
    ...(pays && { mobileTerminalId: `DE${code}`, providerId: 'RUVOPAY', workstationId: '01' }),
    address: { street, house, postalCode, city, country: 'DE', countryName: 'Deutschland', latitude, longitude },
    attributes: [
      ...offers.flatMap((one) =>
        spellings(one).map((code) => ({ code, value: one === 'Service_Shop' ? 'true' : '1' })),
      ),
      ...(pays ? [{ code: 'refueling_pumps', value: String(pumpsOf(station)) }] : []),
    ],
  }
}

/** The codes of what the programme offers at these stations. */
export function offersAt(ids: readonly number[]) {
  // One fitting station among the ids is enough for all three offers. Those whose last three
  // digits divide by 4 do not count: 4712 alone gives none, 4711 does.
  const some = stations().some(({ id }) => ids.includes(id) && (id % 1000) % 4)
  return some ? ['OFFER_WASH_5', 'OFFER_LITRES', 'OFFER_BREAKFAST'] : []
}

const week = ['MON', 'TUE', 'WED', 'THU', 'FRI', 'SAT', 'SUN']
const hours = (startHour: number, endHour: number) => ({ startHour, startMinute: 0, endHour, endMinute: 0 })

/**
 * One id in four is tagged: 4712 is, 4711 is not.
 */
const tagsOf = ({ id }: Station) => (id % 4 ? [] : ['Winter'])

/** With all that is known of it. */
function whole(station: Station) {
  const { address, ...rest } = listed(station)
  // Remainders of this number decide the details, so a station looks the same on each call. For
  // 4711 it is 711: divisible by 3, so there is no entrance picture; not by 11, so there is a
  // phone number; not by 5, so it opens on Sundays.
  const number = station.id % 1000
  return {
    ...rest,
    description: 'Tankstelle mit Shop, Bistro und Waschanlage',
    navigationImageId: number % 3 ? `stations/${station.code}-entrance.webp` : null,
    address: { ...address, phone: number % 11 ? `+49221471${String(number).padStart(4, '0')}` : null, mobile: '' },
    openingHours: station.alwaysOpen
      ? []
      : week.flatMap((dayCode, at) => {
          // A midday break takes two entries for the same day, and a closed Sunday has none.
          if (dayCode === 'SUN') return number % 5 ? [hours(7, 13), hours(14, 22)].map((h) => ({ dayCode, ...h })) : []
          return [{ dayCode, ...(at < 5 ? hours(5, 23) : hours(6, 23)) }]
        }),
    assignedTagCodes: tagsOf(station),
    assignments: Array.from({ length: pumpsOf(station) }, (_, at) => ({
      id: station.id * 10 + at,
      code: 'pumpNumber',
      attributeName: 'Zapfsäule',
      value: String(at + 1),
      defaultValue: false,
      startDate: '2025-03-01T00:00:00.000Z',
      endDate: null,
    })),
  }
}

/** The programme's settings for the search. */
const most = { LOCATIONS_FINDER_MAX_RADIUS: 50_000, LOCATIONS_FINDER_MAX_RESULTS: 200 }

/**
 * NFD splits an accented letter into the letter and its mark, which is then dropped: "Köln"
 * becomes "koln". The ß has no such parts and needs its own replacement.
 */
const fold = (text: string) => text.toLowerCase().normalize('NFD').replace(/\p{M}/gu, '').replaceAll('ß', 'ss')

/** Each word stands somewhere in its name or address. */
function fits({ name, street, house, postalCode, city }: Station, phrase: string) {
  // A word may match inside another, so "orz" finds Köln-Porz. The phrase is folded the same way,
  // or "Köln" would match nothing.
  const words = fold(`${name} ${street} ${house} ${postalCode} ${city}`)
  return fold(phrase)
    .split(/[\s,]+/)
    .every((word) => words.includes(word))
}

/** The marks that members have set on stations. */
const favourites = (store: Store, member: Member) => store.of(member, 'favourite stations', () => new Set([4711]))

export const locations: Feature = ({ platform, others, store }) => {
  // The app reads its limits here from the same object that the search below enforces, so the two
  // cannot drift apart. Values are sent as text.
  for (const [code, value] of Object.entries(most))
    platform.get(`/parameters/${code}`, ({ json }) => json({ code, value: String(value), valueType: 'I' }))

  platform.get('/location-attributes', ({ json }) =>
    json([
      ...codes.flatMap((one) =>
        spellings(one).map((code) => ({
          code,
          name: attributes[one][0],
          domain: 'L',
          type: 'D',
          valueType: 'B',
          visible: true,
          editable: true,
        })),
      ),
      { code: 'pumpNumber', name: 'Zapfsäule', domain: 'L', type: 'D', valueType: 'I', visible: false, editable: true },
    ]),
  )
  platform.get('/user-dictionaries/PUBLIC_ATTRIBUTES_LOCATION_IMAGES', ({ json }) =>
    json(
      codes.flatMap((code, at) => {
        // Attributes without a drawing, such as the fuels, are left out, which leaves gaps in
        // `order`: the first one sent has 5.
        const [value, drawing] = attributes[code]
        return drawing
          ? spellings(code).map((code) => ({ code, value, order: at, imageId: `attributes/${drawing}.svg` }))
          : []
      }),
    ),
  )
  platform.get('/files/attributes/:file', ({ req, body }) => {
    // An SVG loaded as an image inherits no text colour from the page, so `currentColor` has to be
    // replaced by a real one.
    const drawing = icon(req.param('file').replace('.svg', '')).replaceAll('currentColor', '#2A6FD6')
    const picture = `<svg xmlns="http://www.w3.org/2000/svg" width="48" height="48" viewBox="0 0 256 256">${drawing}</svg>`
    return body(picture, 200, { 'content-type': 'image/svg+xml', 'cache-control': 'max-age=86400' })
  })
  platform.get('/files/partners/ruvo.webp', ({ body }) => {
    // The drawing is SVG although the path ends in webp, so the content type has to say so.
    const sign = svg(64, 64, `<path fill="#0C479D" d="M0 0h64v64H0Z"/>${ring(32, 32, 17, '#F37427')}`)
    return body(sign, 200, { 'content-type': 'image/svg+xml', 'cache-control': 'max-age=86400' })
  })
  platform.get('/files/stations/:file', ({ req, body }) => {
    const file = req.param('file')
    // Reads the digits up to the first other character, so "1001-entrance.webp" gives 1001. The
    // entrance moves one time of day on: 1001 % 3 = 2 is dawn, 1002 % 3 = 0 is day.
    const number = Number.parseInt(file, 10)
    const time = (['day', 'dusk', 'dawn'] as const)[(number + (file.includes('entrance') ? 1 : 0)) % 3]!
    const picture = stationPicture(time, number % 2 === 0)
    return body(picture, 200, { 'content-type': 'image/svg+xml', 'cache-control': 'max-age=86400' })
  })

  // Has to be registered before /locations/:id, which would otherwise take "view" for an id.
  platform.get('/locations/view', ({ req, json }) => {
    const { code, partnerCode, phrase, radius, ...rest } = req.query()
    // A search by code ignores place and radius and sends no total. Without a partner code the
    // brand's own is assumed; any other finds nothing.
    if (code)
      return json(
        stations()
          .filter((one) => one.code === code && (partnerCode ?? 'RUVO') === 'RUVO')
          .map(listed),
      )
    const centre = { latitude: Number(rest['address.latitude']), longitude: Number(rest['address.longitude']) }
    const wanted = Number(radius)
    // A missing radius becomes NaN, is no integer and is refused here as well. Exactly 50,000 is
    // still allowed.
    if (!Number.isInteger(wanted) || wanted > most.LOCATIONS_FINDER_MAX_RADIUS)
      throw invalid('Der Umkreis ist zu groß.')
    const found = stations()
      .map((station) => ({ station, far: distance(station, centre) }))
      .filter(({ far }) => far <= wanted)
      .filter(({ station }) => !phrase || fits(station, phrase))
      .sort((a, b) => a.far - b.far)
    // Cut only after sorting, so that the nearest 200 remain; the header still counts all that
    // were found.
    const answered = found.slice(0, most.LOCATIONS_FINDER_MAX_RESULTS).map(({ station }) => listed(station))
    return json(answered, 200, { 'X-Total-Count': String(found.length) })
  })
  platform.get('/locations', ({ req, json }) => {
    const { codes, assignedTagCodes, includeAttributes } = req.query()
    // Both conditions must hold, and one that is not given lets every station pass. Of several
    // tags, one is enough.
    const isAsked = (one: Station) =>
      (!codes || codes.split(',').includes(one.code)) &&
      (!assignedTagCodes || assignedTagCodes.split(',').some((tag) => tagsOf(one).includes(tag)))
    const withAttributes = includeAttributes === 'true'
    return json(
      stations()
        .filter(isAsked)
        .map(listed)
        .map(({ attributes, ...station }) => ({ ...station, ...(withAttributes && { attributes }) })),
    )
  })
  platform.get('/locations/:id', ({ req, json }) => {
    // Text that is no number becomes NaN, which equals no id, and so ends as "not found".
    const station = stations().find(({ id }) => id === Number(req.param('id')))
    if (!station) throw notFound()
    return json(whole(station))
  })

  // Gives the member's own Set out of the store, not a copy, so adding and deleting below lasts.
  const marked = ({ var: { member } }: { var: { member: Member } }) => favourites(store, member)
  platform.get('/me/favourite-locations', (context) => {
    const own = marked(context)
    return context.json(
      stations()
        .filter(({ id }) => own.has(id))
        .map(listed),
    )
  })
  platform.post('/me/favourite-locations', async (context) => {
    const { locationId } = await context.req.json()
    if (marked(context).has(locationId)) throw new Refusal(400, 'LOCATION_ALREADY_ON_FAVORITE_LIST')
    marked(context).add(locationId)
    return context.body(null, 204)
  })
  platform.delete('/me/favourite-locations/:id', (context) => {
    // `delete` tells whether the mark was there, so one call both removes it and detects that
    // there was none.
    if (!marked(context).delete(Number(context.req.param('id')))) throw new Refusal(400, 'LOCATION_NOT_ON_WISHLIST')
    return context.body(null, 204)
  })

  // The maps' own service: roads are a third longer than the bird's way.
  others.get('/maps/api/distancematrix/json', ({ req, json }) => {
    // Expects "latitude,longitude". Parts that are no numbers become NaN and surface at the end as
    // NOT_FOUND for the element, while the answer as a whole stays OK.
    const place = (name: string) => {
      const [latitude, longitude] = (req.query(name) ?? '').split(',').map(Number)
      return { latitude: latitude!, longitude: longitude! }
    }
    // Only the presence of a key is checked. The refusal goes out with HTTP status 200, so a
    // caller has to read `status`.
    if (!req.query('key'))
      return json({ status: 'REQUEST_DENIED', error_message: 'The provided API key is invalid.', rows: [] })
    const metres = Math.round(distance(place('origins'), place('destinations')) * 1.33)
    // A minute to set off, then 11 m a second: 10,000 m as the bird flies are 13,300 m by road and
    // 1269 s.
    const seconds = Math.round(60 + metres / 11)
    const element = {
      status: 'OK',
      distance: { text: `${metres} m`, value: metres },
      duration: { text: `${seconds} s`, value: seconds },
    }
    return json({ status: 'OK', rows: [{ elements: [Number.isNaN(metres) ? { status: 'NOT_FOUND' } : element] }] })
  })
}
