import { accountOf } from './accounts.ts'
import { empty, type Feature, invalid, type MemberContext, misfit, notFound, Refusal } from './backEnds.ts'
import { tokenFor } from './mails.ts'
import { demandCode } from './oneTimeCode.ts'
import { instant, type Member, type Store, sampleOf, webSite } from './store.ts'

const midnight = (fromNow: number) => instant(fromNow, '23:59:59')
const since = (fromNow: number) => instant(fromNow, '09:21:07')

/** What most members have in common; the cases below differ from it. */
const ordinary = ({ id, login, firstName, lastName }: Member) => ({
  id,
  status: 'A',
  statusName: 'Aktiv',
  title: null as string | null,
  firstName,
  middleName: null as string | null,
  lastName,
  language: 'de',
  login,
  birthDate: '1990-06-15' as string | null,
  gender: null as string | null,
  enrolmentDate: since(-300),
  emailConfirmed: true,
  termAndConditionAcceptedDate: since(-300) as string | null,
  expiredTermsAndConditions: false,
  address: { email: login, mobile: `+49151123${String(id).slice(1)}` } as Record<string, string | number | null>,
  permissions: { push: true } as Record<string, boolean | null>,
  attributes: [{ code: 'IDENTITY_PROVIDER', value: 'Cognito' }] as { code: string; value?: unknown }[],
  socialsConnected: [] as string[],
  identifiers: [{ identifierNo: `7046000012${id}` }],
  mainIdentifier: `7046000012${id}` as string | null,
  lotteryConsent: false,
})
export type CustomerRecord = ReturnType<typeof ordinary>

const cases: Record<string, (record: CustomerRecord) => object> = {
  erika: ({ address }) => ({
    title: 'MRS',
    accountId: 200234,
    mainIdentifier: '7046000012345678',
    birthDate: '1986-04-23',
    gender: 'F',
    nationality: 'DE',
    enrolmentDate: since(-1388),
    mainPointsBalance: 2230,
    redemptionEnabled: true,
    passwordExpirationDate: midnight(270),
    salutation: 'Liebe Erika',
    address: {
      ...address,
      street: 'Lindenallee',
      house: '12',
      apartmentNumber: '3. OG',
      postalCode: '50667',
      city: 'Köln',
      country: 'DE',
      countryName: 'Deutschland',
      region: 'DE-NW',
      mobile: '+4915112345678',
      additionalInfo: 'Köln',
      latitude: 50.9384,
      longitude: '6.9599',
    },
    permissions: { sms: false, push: true, email: true, post: false, phone: false, info: true, receipt: true },
    attributes: [
      { code: 'IDENTITY_PROVIDER', value: 'Cognito' },
      { code: 'FAVOURITE_FUEL', value: 'E10' },
      { code: 'INTERESTS', value: 'Kaffee,Reisen' },
      { code: 'MILEAGE', value: '15000' },
      { code: 'LICENCE_PLATE' },
    ],
    socialsConnected: ['A'],
    identifiers: [{ identifierNo: '7046000012345678' }],
    lotteryConsent: true,
  }),
  lena: () => ({
    birthDate: null,
    identifiers: [],
    mainIdentifier: null,
    enrolmentDate: since(-1),
    termAndConditionAcceptedDate: since(-1),
  }),
  nina: () => ({ identifiers: [], mainIdentifier: null }),
  tim: ({ login }) => ({ address: { email: login } }),
  anna: () => ({ termAndConditionAcceptedDate: null, expiredTermsAndConditions: true }),
  kai: ({ login }) => ({
    birthDate: null,
    identifiers: [],
    mainIdentifier: null,
    termAndConditionAcceptedDate: null,
    address: { email: login },
    attributes: [{ code: 'IDENTITY_PROVIDER', value: 'Google' }],
    socialsConnected: ['A'],
  }),
  ida: () => ({ attributes: [{ code: 'IDENTITY_PROVIDER', value: 'Google' }], socialsConnected: ['A'] }),
}

const make = (member: Member): CustomerRecord => {
  const record = ordinary(member)
  return { ...record, ...cases[sampleOf(member)]?.(record) }
}

export const customerOf = (store: Store, member: Member) => store.of(member, 'customer', make)
export const mobileOf = (store: Store, member: Member) => String(customerOf(store, member).address.mobile ?? '')

/** Takes a change as the app sends it: a nested record gives only what changes. */
function change(record: CustomerRecord, body: Record<string, unknown>) {
  const {
    AccessToken: _,
    Session: __,
    patchAttributes,
    acceptTermsAndConditions,
    address,
    permissions,
    ...plain
  } = body
  Object.assign(record, plain)
  if (address) record.address = { ...record.address, ...address }
  if (permissions) record.permissions = { ...record.permissions, ...permissions }
  if (acceptTermsAndConditions)
    Object.assign(record, { termAndConditionAcceptedDate: new Date().toISOString(), expiredTermsAndConditions: false })
  for (const { code, value } of (patchAttributes ?? []) as { code: string; value: unknown }[]) {
    record.attributes = record.attributes.filter((one) => one.code !== code)
    // The back end keeps every value as text.
    if (value !== null) record.attributes.push({ code, value: String(value) })
  }
}

export const customer: Feature = ({ platform, gateway, store }) => {
  const pictures = new Map<number, ArrayBuffer>()

  const patch = async ({ req, body, var: { member } }: MemberContext) => {
    const changes = await req.json()
    const record = customerOf(store, member)
    for (const name of ['firstName', 'lastName']) {
      if (name in changes && !changes[name]?.trim()) throw empty(name)
      if (/\d/.test(changes[name])) throw misfit(name, 'CONSTRAINT_PATTERN', 'darf keine Ziffern enthalten')
    }
    const { email, mobile } = changes.address ?? {}
    if (email && store.members.some(({ id, login }) => login === email && id !== member.id))
      throw new Refusal(409, 'CUSTOMER_EMAIL_IS_NOT_UNIQUE', 'Diese Adresse gehört schon zu einem Konto.')
    if (sampleOf(member) === 'paul') demandCode(store, req, changes, mobile ?? mobileOf(store, member))
    change(record, changes)
    if (email) {
      // He can log in with it at once, beside the old one; the link in the mail confirms it.
      accountOf(store, member).username = email.toLowerCase()
      record.emailConfirmed = false
      const link = `${webSite}/confirm-email?p=${tokenFor(store, member)}`
      store.send('mail', email, `Bestätige deine E-Mail-Adresse: ${link}`)
    }
    return body(null, 204)
  }

  for (const backEnd of [platform, gateway]) {
    backEnd.get('/me', ({ req, json, var: { member } }) => {
      const record = customerOf(store, member)
      const fields = req.query('fields')?.split(',') as (keyof CustomerRecord)[] | undefined
      return json(fields ? Object.fromEntries(fields.map((field) => [field, record[field]])) : record)
    })
    backEnd.patch('/me', patch)
    backEnd.patch('/iamToken/me', patch)

    // A code of the partner's page links its account; without one the link goes.
    backEnd.post('/me/social-connect', async ({ req, body, var: { member } }) => {
      const { token, channel } = await req.json()
      const record = customerOf(store, member)
      const others = record.socialsConnected.filter((one) => one !== channel)
      record.socialsConnected = token ? [...others, channel] : others
      return body(null, 204)
    })

    backEnd.get('/me/avatar', ({ body, var: { member } }) => {
      const picture = pictures.get(member.id)
      if (!picture) throw notFound()
      return body(picture, 200, { 'content-type': 'image/jpeg' })
    })
    backEnd.post('/me/avatar', async ({ req, body, var: { member } }) => {
      const { file } = await req.parseBody()
      if (!(file instanceof File)) throw invalid('Das Bild fehlt.')
      pictures.set(member.id, await file.arrayBuffer())
      return body(null, 204)
    })
    backEnd.delete('/me/avatar', ({ body, var: { member } }) => {
      pictures.delete(member.id)
      return body(null, 204)
    })
  }

  const clearData = ({ body, var: { member } }: MemberContext) => {
    store.removeMember(member)
    return body(null, 204)
  }
  platform.post('/me/clear-data', clearData)
  gateway.post('/iamToken/me/clear-data', clearData)
}
