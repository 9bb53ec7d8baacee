import { ApiClient, type Client } from '../../core/network/apiClient'
import { services } from '../../core/services'
import type { Address, CustomerPermissions } from './customer'
import type { AddressPart } from './profileCompletion'

export type PostalAddress = Pick<Address, AddressPart>

/** A change that the back end accepts without more ado; a demanded one-time code is the caller's business. */
export class CustomerBackend {
  readonly client: Client = 'platform'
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
    return this.patch({ patchAttributes: [{ code, value, op: 'add' }] })
  }

  changePermissions(permissions: Partial<CustomerPermissions>) {
    return this.patch({ permissions: given(permissions) })
  }

  acceptTermsAndConditions(_permissions: Partial<CustomerPermissions>) {
    return this.send('POST', '/me/accept-terms-and-conditions')
  }

  changeLotteryConsent(lotteryConsent: boolean) {
    return this.patch({ lotteryConsent })
  }

  changeEmail(email: string | null) {
    return this.send('PATCH', '/me', { address: { email } })
  }

  changePassword(newPassword: string, oldPassword: string) {
    return this.send('POST', '/me/password-change', { oldPassword, newPassword })
  }

  /** `token` is what the partner's login page gave. */
  connectSocial(channel: string, token: string) {
    return this.send('POST', '/me/social-connect', { token, channel })
  }

  disconnectSocial(channel: string) {
    return this.send('POST', '/me/social-connect', { channel })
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

  protected send(method: 'PATCH' | 'POST' | 'DELETE', path: string, body?: unknown) {
    return services.get(ApiClient).request({ client: this.client, method, path, body, member: true })
  }

  protected patch(body: object) {
    return this.send('PATCH', this.profile, body)
  }
}

/** The brand's members keep their profile at the partner gateway. */
export class PartnerGatewayCustomerBackend extends CustomerBackend {
  override readonly client = 'gateway'
  protected override readonly profile = '/iamToken/me'

  override acceptTermsAndConditions(permissions: Partial<CustomerPermissions>) {
    return this.patch({ acceptTermsAndConditions: true, permissions: given(permissions) })
  }

  override changePassword(newPassword: string, oldPassword: string) {
    const body = { PreviousPassword: oldPassword, ProposedPassword: newPassword }
    return this.send('POST', '/iamKey/changepassword', body)
  }
}

/** What is null stays as it is, so it isn't sent. */
const given = (permissions: Partial<CustomerPermissions>) =>
  Object.fromEntries(Object.entries(permissions).filter(([, value]) => value !== null && value !== undefined))
