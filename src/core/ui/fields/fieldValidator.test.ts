import { afterEach, expect, test, vi } from 'vitest'
import { MembersBackEnd } from '../../network/endpoints'
import { services } from '../../services'
import { FormValidators } from './formValidators'

const parameters: Record<string, string> = {
  EMAIL_PATTERN: '^\\S+@\\S+$',
  PHONE_PATTERN: '^\\+491\\d{9,10}$',
  CUSTOMER_MIN_AGE: '18',
}
const validators = new FormValidators({
  parameter: async (code) => parameters[code] ?? null,
  passwordPolicies: async () => [
    { rule: '.{8,}', message: 'zu kurz' },
    { rule: '(broken', message: 'nie' },
  ],
})

test.each([
  ['gateway', null],
  ['platform', 'Ungültige Telefonnummer'],
] as const)('a phone number with blanks and dashes, as the %s will get it', async (client, message) => {
  services.lazy(MembersBackEnd, () => new MembersBackEnd(client))
  expect((await validators.phone())?.validate('+49 (151) 234-567-89')).toBe(message)
})

const yearsAgo = (years: number, days: number) => {
  const now = new Date()
  return new Date(now.getFullYear() - years, now.getMonth(), now.getDate() + days)
}

test.each([
  ['nothing in a required field', validators.required(), '', 'Dieses Feld ist erforderlich'],
  ['nothing in an optional one', validators.email({ optional: true }), '', null],
  ['an e-mail address', validators.email(), 'x@y.de', null],
  ['not an e-mail address', validators.email({ optional: true }), 'x', 'Ungültige E-Mail-Adresse'],
  ['a broken pattern', validators.pattern('(broken'), 'x', 'Ungültiger Wert'],
  ['a field without a pattern', validators.pattern('', { optional: true }), 'x', null],
  ['a short password', validators.password(), 'kurz', 'zu kurz'],
  ['another password', validators.matches(() => 'geheim'), 'Geheim', 'Passwörter müssen übereinstimmen'],
  ['a price with a point', validators.decimal({ min: 0.01 }), '9.50', 'Ungültige Dezimalzahl'],
  ['too low a price', validators.decimal({ min: 0.01 }), '0', 'Zahl muss größer oder gleich 0,01 sein'],
  ['words for a number', validators.numberRange(), 'zwölf', 'Ungültige Ganzzahl'],
  ['a number with decimals', validators.numberRange(), '12,7', null],
  [
    'words for a bounded number',
    validators.numberRange({ min: 1 }),
    'zwölf',
    'Ganzzahl muss größer oder gleich 1 sein',
  ],
  ['too high a number', validators.numberRange({ min: 1, max: 10 }), '11', 'Ganzzahl muss kleiner oder gleich 10 sein'],
  ['who turns 18 today', validators.minimumAge(), yearsAgo(18, 0), null],
  ['who turns 18 tomorrow', validators.minimumAge(), yearsAgo(18, 1), expect.stringContaining('18 Jahre')],
  ['a consent refused', validators.mustAgree(), false, 'Dieses Feld ist erforderlich'],
  ['an optional consent refused', validators.mustAgree({ optional: true }), false, null],
  ['an optional consent left open', validators.mustAgree({ optional: true }), null, 'Dieses Feld ist erforderlich'],
])('%s', async (_, validator, value, message) => {
  expect((await validator)?.validate(value) ?? null).toEqual(message)
})

afterEach(() => void vi.useRealTimers())

test.each([
  ['born on 1 March, on the 29 February before', '2010-03-01T00:00', '2028-02-29T12:00', false],
  ['born on 29 February, on 28 February', '2008-02-29T00:00', '2026-02-28T12:00', false],
  ['born on 29 February, on 1 March', '2008-02-29T00:00', '2026-03-01T12:00', true],
])('a leap year makes nobody older: %s', async (_, birth, now, passes) => {
  vi.useFakeTimers({ now: new Date(now), toFake: ['Date'] })
  expect((await validators.minimumAge())?.validate(new Date(birth)) === null).toBe(passes)
})
