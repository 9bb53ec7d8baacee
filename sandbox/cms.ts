import { readFileSync } from 'node:fs'
import { cardPicture, lineIcon } from '../assets/draw.ts'
import { wordPicture } from '../assets/lettering.ts'
import { type Feature, Refusal } from './backEnds.ts'
import { carousels, stories } from './content/carousels.ts'
import { faqs } from './content/faqs.ts'
import { navigations } from './content/navigations.ts'
import { parameters } from './content/parameters.ts'
import { webSite } from './store.ts'

const ground = ['#DCEAFF', '#B1D3FF', '#F37427'] as const
const clear = ['none', '#DCEBFF', '#B1D3FF'] as const
const pictures: Record<string, string> = {
  'about-station': cardPicture('gas-pump', ground),
  'carousel-winter': cardPicture('car-profile', ['none', '#B1D3FF', '#F37427']),
  'shortcut-till': wordPicture('qr-code', 'Kasse'),
  'shortcut-coupons': wordPicture('ticket', 'Coupons'),
  'shortcut-offers': wordPicture('tag', 'Aktionen'),
  'shortcut-benefits': wordPicture('medal', 'Vorteile'),
  'shortcut-friends': wordPicture('users-three', 'Freunde'),
  'faq-points': cardPicture('coins', clear),
  'faq-app': cardPicture('device-mobile', clear),
  'faq-pump': cardPicture('gas-pump', clear),
  'menu-web': lineIcon('globe'),
  'menu-rewards': lineIcon('gift'),
}

const missing = (what: string) => new Refusal(404, 'Specified item does not exist!', what)

function find<T>(all: Record<string, T>, alias: string): T {
  const found = Object.hasOwn(all, alias) ? all[alias] : undefined
  if (!found) throw missing(alias)
  return found
}

function readPage(alias: string) {
  // The alias names a file: nothing but a plain word may.
  if (!/^[\w-]+$/.test(alias)) throw missing(alias)
  try {
    const [, name, content] = /^<title>(.*)<\/title>\n(.*)$/s.exec(
      readFileSync(`sandbox/content/pages/${alias}.html`, 'utf8'),
    )!
    return { alias, name, content, internalContent: true }
  } catch {
    throw missing(alias)
  }
}

/** { 'a.b.c': text } as { a: { b: { c: text } } }: the form in which the editors' texts come. */
export function nest(texts: Record<string, string>) {
  const root: Record<string, unknown> = {}
  for (const [key, text] of Object.entries(texts)) {
    const groups = key.split('.')
    const last = groups.pop()!
    let place = root
    for (const group of groups) {
      place[group] ??= {}
      place = place[group] as Record<string, unknown>
    }
    place[last] = text
  }
  return root
}

export const cms: Feature = ({ cms }) => {
  cms.use(async (context, next) => {
    await next()
    if (!context.res.headers.get('content-type')?.includes('json')) return
    const { origin } = new URL(context.req.url)
    const text = (await context.res.text()).replaceAll('{origin}', origin).replaceAll('{web}', webSite)
    context.res = new Response(text, context.res)
  })

  cms.get('/languagesConfiguration', ({ json }) =>
    json({
      defaultLangCode: 'de',
      defaultLangIcoCode: 'de-DE',
      languages: [
        { code: 'de', isoCode: 'de-DE', name: 'Deutsch', rtl: false },
        { isoCode: 'en-GB', name: 'English' },
      ],
    }),
  )
  cms.get('/languages/:code', ({ req, json }) => {
    if (req.param('code') !== 'de-DE') throw missing(req.param('code'))
    return json({ definition: nest(JSON.parse(readFileSync('sandbox/content/texts.de.json', 'utf8'))) })
  })
  cms.get('/styles', ({ json }) => json([]))
  cms.get('/parameters', ({ req, json }) => {
    const key = req.query('key') ?? ''
    const [value, desc] = (Object.hasOwn(parameters, key) && parameters[key]) || []
    return json(value === undefined ? [] : [{ key, value, desc }])
  })

  cms.get('/pages/alias/:alias', ({ req, json }) => json(readPage(req.param('alias'))))
  cms.get('/navigations/alias/:alias', ({ req, json }) => {
    const alias = req.param('alias')
    return json({ alias, ...find(navigations, alias) })
  })
  cms.get('/carousels/alias/:alias', ({ req, json }) => {
    const alias = req.param('alias')
    return json({ alias, ...find(carousels, alias) })
  })
  cms.get('/faqs/alias/:alias/categories', ({ req, json }) => json(find(faqs, req.param('alias'))))
  cms.get('/type-entries/translated/stories/:alias', ({ req, json }) => {
    const alias = req.param('alias')
    return json({ alias, content: find(stories, alias) })
  })

  cms.get('/attachments/download/:file', ({ req, body, html }) => {
    const file = req.param('file')
    // A document comes as it is, to a frame of its own.
    if (file === 'accessibility') return html(readPage(file).content!)
    // Drawn pictures are sharp on every screen: one serves for all densities.
    const picture = find(pictures, file.replace(/_\d\.\dx$/, ''))
    return body(picture, 200, { 'content-type': 'image/svg+xml', 'cache-control': 'no-cache' })
  })
}
