import { ParametersService } from '../../core/reference/parametersService'
import { services } from '../../core/services'
import { locale, lookup } from '../../core/translations/texts'
import { FormValidators } from '../../core/ui/fields/formValidators'

const parameters = {
  email: 'CUSTOMER_AUTH_VIA_EMAIL',
  mobile_phone: 'CUSTOMER_AUTH_VIA_PHONE_NUMBER',
  username: 'CUSTOMER_AUTH_VIA_LOGIN',
  identifier: 'CUSTOMER_AUTH_VIA_IDENTIFIERS',
} as const
export type LoginKind = keyof typeof parameters

/** By what the programme knows its members. */
export async function loginKinds() {
  const all = Object.keys(parameters) as LoginKind[]
  const accepted = await Promise.all(all.map((kind) => services.get(ParametersService).get(parameters[kind])))
  return all.filter((_, at) => accepted[at])
}

/** In the middle of one; German writes such names large there too. */
export const inSentence = (name: string) => (locale() === 'de' ? name : name.toLowerCase())

/** "E-Mail, Mobilnummer oder Benutzername", from the texts under this key. */
export function loginLabel(kinds: readonly LoginKind[], texts: string) {
  const nameOf = (kind: LoginKind | 'or') => lookup(`${texts}.${kind}`) ?? ''
  const [first = nameOf('email'), ...others] = kinds.map(nameOf)
  const rest = others.map(inSentence)
  const last = rest.pop()
  return [first, ...rest].join(', ') + (last ? ` ${nameOf('or')} ${last}` : '')
}

/** Where members are known by one thing alone, the field takes nothing else. */
export const loginField = ([kind, ...others]: readonly LoginKind[]) => {
  const validators = services.get(FormValidators)
  if (kind === 'email' && !others.length) return { kind: 'email', validator: validators.email() } as const
  if (kind === 'mobile_phone' && !others.length) return { kind: 'phone', validator: validators.phone() } as const
  return { kind: 'text', validator: validators.required() } as const
}
