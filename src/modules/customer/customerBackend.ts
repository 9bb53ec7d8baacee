import { change } from '../../core/changes/change'
import { isoDate } from '../../core/format/dates'
import { ApiClient } from '../../core/network/apiClient'
import { MembersBackEnd } from '../../core/network/endpoints'
import { services } from '../../core/services'
import { type Address, Customer, type CustomerPermissions } from './customer'
import { CustomerRecord } from './customerRecord'
import type { AddressPart } from './profileCompletion'

export type PostalAddress = Pick<Address, AddressPart>

/** A change that the back end accepts without more ado; a demanded one-time code is the caller's business. */
export class CustomerBackend {
  /** Where changes to the member's record go. */
  protected readonly profile: string = '/me'

  /** What is null goes; so it is with all changes. */
  changeNames(firstName: string | null, lastName: string | null) {
    return this.patch({ firstName, lastName })
  }

  /** A plain date, "yyyy-MM-dd". */
  changeBirthDate(birthDate: string | null) {
    return this.patch({ birthDate })
  }

  /** `gender` and `title` are codes of their dictionaries. */
  changeGender(gender: string | null) {
    return this.patch({ gender })
  }

  changeTitle(title: string | null) {
    return this.patch({ title })
  }

  changeCity(city: string | null) {
    return this.patch({ address: { additionalInfo: city } })
  }

  changeMobile(mobile: string | null) {
    return this.patch({ address: { mobile } })
  }

  changeAddress({ street, house, apartmentNumber, city, postalCode, country, region }: PostalAddress) {
    return this.patch({ address: { street, house, apartmentNumber, city, postalCode, country, region } })
  }

  changeAttribute(code: string, value: string | number | null) {
    const body = { patchAttributes: [{ code, value, op: 'add' }] }
    return this.#alter('PATCH', this.profile, body, ({ attributes }) =>
      says(attributes?.find((one) => one.code === code)?.value, value === null ? null : `${value}`),
    )
  }

  changePermissions(permissions: Partial<CustomerPermissions>) {
    return this.patch({ permissions: given(permissions) })
  }

  acceptTermsAndConditions(_permissions: Partial<CustomerPermissions>) {
    return this.accept('POST', '/me/accept-terms-and-conditions')
  }

  protected accept(method: 'PATCH' | 'POST', path: string, body?: object) {
    return this.#alter(method, path, body, (customer) => !!customer.termAndConditionAcceptedDate)
  }

  changeLotteryConsent(lotteryConsent: boolean) {
    return this.patch({ lotteryConsent })
  }

  changeEmail(email: string | null) {
    return this.patch({ address: { email } }, '/me')
  }

  /** Told the address that it knows, the back end mails another link to confirm it. */
  sendEmailConfirmation(email: string) {
    return this.#alter('PATCH', '/me', { address: { email } })
  }

  changePassword(newPassword: string, oldPassword: string) {
    return this.send('POST', '/me/password-change', { oldPassword, newPassword })
  }

  /** `token` is what the partner's login page gave. */
  connectSocial(channel: string, token: string) {
    return this.#alter('POST', '/me/social-connect', { token, channel }, ({ socialsConnected }) =>
      socialsConnected?.includes(channel),
    )
  }

  disconnectSocial(channel: string) {
    return this.#alter(
      'POST',
      '/me/social-connect',
      { channel },
      ({ socialsConnected }) => socialsConnected && !socialsConnected.includes(channel),
    )
  }

  clearData() {
    return this.send('POST', `${this.profile}/clear-data`)
  }

  uploadAvatar(picture: Blob) {
    const body = new FormData()
    body.append('file', picture, 'avatar.jpg')
    return this.send('POST', '/me/avatar', body)
  }

  deleteAvatar() {
    return this.send('DELETE', '/me/avatar')
  }

  protected send(method: 'PATCH' | 'POST' | 'DELETE', path: string, body?: unknown): Promise<unknown> {
    const { client } = services.get(MembersBackEnd)
    return services.get(ApiClient).request({ client, method, path, body, member: true })
  }

  protected patch(body: object, path = this.profile) {
    return this.#alter('PATCH', path, body, (customer) => says(customer, body))
  }

  /** When the answer is lost, the member's record tells whether it was done, where it can. */
  #alter(
    method: 'PATCH' | 'POST',
    path: string,
    body?: object,
    isDone: (customer: Customer) => boolean | null | undefined = () => false,
  ) {
    return change({
      model: Customer,
      resource: services.get(CustomerRecord),
      key: undefined,
      send: () => this.send(method, path, body),
      isDone: (customer) => !!isDone(customer),
    })
  }
}

/** What is null stays as it is, so it isn't sent. */
export const given = (permissions: Partial<CustomerPermissions>) =>
  Object.fromEntries(Object.entries(permissions).filter(([, value]) => value !== null && value !== undefined))

/** Whether a record holds all that was sent; of the address, say, that may be a part. */
function says(record: unknown, sent: unknown): boolean {
  if (sent === null || typeof sent !== 'object')
    return (record instanceof Date ? isoDate(record) : record || null) === (sent || null)
  return Object.entries(sent).every(([name, value]) => says((record as Record<string, unknown> | null)?.[name], value))
}
