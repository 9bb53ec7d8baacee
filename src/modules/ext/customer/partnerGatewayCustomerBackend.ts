import type { CustomerPermissions } from '../../customer/customer'
import { CustomerBackend, given } from '../../customer/customerBackend'

/** The brand's members keep their profile at the partner gateway. */
export class PartnerGatewayCustomerBackend extends CustomerBackend {
  protected override readonly profile = '/iamToken/me'

  override acceptTermsAndConditions(permissions: Partial<CustomerPermissions>) {
    const body = { acceptTermsAndConditions: true, permissions: given(permissions) }
    return this.accept('PATCH', this.profile, body)
  }

  override changePassword(newPassword: string, oldPassword: string) {
    const body = { PreviousPassword: oldPassword, ProposedPassword: newPassword }
    return this.send('POST', '/iamKey/changepassword', body)
  }
}
