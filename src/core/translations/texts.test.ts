// biome-ignore-all lint/suspicious/noTemplateCurlyInString: the editors write so
import { afterEach, expect, test, vi } from 'vitest'
import de from './de.json'
import en from './en.json'
import { lookup, overrideTexts, setLocale, t, textChanges } from './texts'

const deliver = (texts: object) => overrideTexts('de', JSON.stringify(texts))
afterEach(async () => {
  await overrideTexts('de', '')
  await setLocale('de')
})

test.each([
  ['de', de, 'Abbrechen'],
  ['en', en, 'Cancel'],
] as const)('every key has a text in %s, whatever it links to', async (language, table, cancel) => {
  await setLocale(language)
  expect(Object.keys(table)).toEqual(Object.keys(de))
  expect(Object.keys(table).filter((key) => lookup(key, { count: 2 }) === undefined)).toEqual([])
  expect(t('core.common.cancel')).toBe(cancel)
  expect(lookup('core.errors.api.none')).toBeUndefined()
  expect(lookup('constructor')).toBeUndefined()
})

test('texts that name each other many times over don’t fill the phone', async () => {
  const text = (at: number) => [`text_${at}`, at < 18 ? `@:cms.text_${at + 1} @:cms.text_${at + 1}` : 'word']
  await deliver({ cms: Object.fromEntries(Array.from({ length: 19 }, (_, at) => text(at))) })
  expect(lookup('cms.text_0')!.length).toBeLessThan(10_000)
})

test('values fill placeholders in their order, as plain text', () => {
  expect(t('core.app.version', { version: '{build}$&', build: 7 })).toContain('7$&')
  expect(t('core.app.version', { build: '{version}', version: 7 })).toContain('7')
  expect(t('core.app.version', { other: 1 })).toContain('{version}')
  expect([0, 1, 2].map((count) => t('core.formatters.duration.days', { count }))).toEqual(['Tage', 'Tag', 'Tage'])
})

test.each([
  ['a text', { core: { common: { cancel: 'Lieber nicht' } } }, 'core.common.cancel', 'Lieber nicht'],
  ['an empty text', { core: { common: { cancel: '' } } }, 'core.common.cancel', ''],
  ['a text for a linked key', { core: { common: { end_date: 'Schluss' } } }, 'lotteries.details.end_date', 'Schluss: '],
  ['a word that can be no name', { core: { common: { continue: 'Los' } } }, 'core.common.kContinue', 'Los'],
  ['a description', { core: { common: { '@cancel': 'On sheets' } } }, 'core.common.cancel', 'Abbrechen'],
  [
    'a plural for a plain text',
    { core: { common: { cancel: { one: 'x', other: 'y' } } } },
    'core.common.cancel',
    'Abbrechen',
  ],
  [
    'a text for a plural',
    { core: { formatters: { duration: { days: 'x' } } } },
    'core.formatters.duration.days',
    'Tage',
  ],
  [
    'a group with one text named like a form',
    { core: { more_menu: { other: 'Mehr' } } },
    'core.more_menu.other',
    'Mehr',
  ],
  ['a key of their own', { cms: { errors: { api: { closed: 'Zu' } } } }, 'cms.errors.api.closed', 'Zu'],
  [
    'a link',
    { core: { common: { cancel: 'Erst @:core.common.login. Dann @:{core.common.ok}!' } } },
    'core.common.cancel',
    'Erst Einloggen. Dann Erledigt!',
  ],
  ['a link that leads nowhere', { core: { common: { cancel: '@:core.none' } } }, 'core.common.cancel', '@:core.none'],
  [
    'a link to itself',
    { core: { common: { cancel: 'Nein @:core.common.cancel' } } },
    'core.common.cancel',
    'Nein @:core.common.cancel',
  ],
  [
    'a ring through a built-in link',
    { core: { common: { end_date: '@:lotteries.details.end_date' } } },
    'lotteries.details.end_date',
    '@:lotteries.details.end_date: ',
  ],
  ['dollars', { core: { common: { cancel: '\\$5 $name ${n} {count}' } } }, 'core.common.cancel', '$5 $name ${n} 3'],
  [
    'a plural',
    { core: { formatters: { duration: { days: { zero: 'heute', one: 'morgen', other: 'in $n Tagen' } } } } },
    'core.formatters.duration.days',
    'in 3 Tagen',
  ],
  [
    'a plural with hints',
    { core: { formatters: { duration: { 'days(param=left, ordinal)': { one: 'x', other: '${left}.' } } } } },
    'core.formatters.duration.days',
    '3.',
  ],
])('the editors deliver %s', async (_, texts, key, shown) => {
  await deliver(texts)
  expect(lookup(key, { count: 3 })).toBe(shown)
})

test('texts that are no texts leave the earlier ones; new ones replace them all, in their language alone', async () => {
  const seen = vi.fn()
  const unsubscribe = textChanges.subscribe(seen)
  await deliver({ core: { common: { cancel: 'Weg' } } })
  for (const broken of ['[]', '"x"', '{"core": ', '{"core(a==b)": {}}'])
    await expect(overrideTexts('de', broken)).rejects.toThrow()
  expect(t('core.common.cancel')).toBe('Weg')
  expect(seen).toHaveBeenCalledTimes(1)

  await overrideTexts('en', '{"core": {"common": {"cancel": "Never mind"}}}')
  expect(t('core.common.cancel')).toBe('Weg')
  expect(seen).toHaveBeenCalledTimes(1)
  await setLocale('en')
  expect(t('core.common.cancel')).toBe('Never mind')

  await overrideTexts('en', ' ')
  expect(t('core.common.cancel')).toBe('Cancel')
  expect(seen).toHaveBeenCalledTimes(3)
  unsubscribe()
})
