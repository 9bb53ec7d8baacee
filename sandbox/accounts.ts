import type { ContentfulStatusCode } from 'hono/utils/http-status'
import { type Member, password, type Store } from './store.ts'

interface Refused {
  /** `password`: the check before it lets the member pass. */
  at: 'check' | 'password'
  status: ContentfulStatusCode
  error: string
  text: string
}

export const unconfirmed: Refused = {
  at: 'check',
  status: 403,
  error: 'CUSTOMER_NOT_CONFIRMED',
  text: 'Bitte bestätige zuerst deine E-Mail-Adresse.',
}
export const byPartner: Refused = {
  at: 'check',
  status: 403,
  error: 'FEDERATED_CUSTOMER_WRONG_FLOW',
  text: 'Bitte logge dich mit Google ein.',
}
/** Why these members can't log in as others do, by their first names. */
const refusals: Record<string, Refused> = {
  jan: unconfirmed,
  eva: { at: 'check', status: 403, error: 'CUSTOMER_PASSWORD_EXPIRED', text: 'Dein Passwort ist abgelaufen.' },
  ida: byPartner,
  kai: byPartner,
  ole: {
    at: 'password',
    status: 403,
    error: 'CUSTOMER_BLOCKED_DUE_TO_WRONG_PASSWORD',
    text: 'Dein Konto ist nach mehreren falschen Passwörtern gesperrt. Setz dein Passwort zurück, um es zu öffnen.',
  },
}

interface Account {
  password: string
  refused?: Refused
}

export const accountOf = (store: Store, member: Member) =>
  store.of<Account>(member, 'account', ({ firstName }) => ({ password, refused: refusals[firstName.toLowerCase()] }))

export const passwordRule = /^(?=.*\d)(?=.*[A-Z]).{8,}$/
