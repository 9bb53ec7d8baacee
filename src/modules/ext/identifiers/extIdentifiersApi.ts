import { ApiClient } from '../../../core/network/apiClient'
import { services } from '../../../core/services'
import { IdentifiersApi } from '../../identifiers/identifiersApi'

/** The brand's members link the partner's card, by its number or by the code that its page has given them. */
export class ExtIdentifiersApi extends IdentifiersApi {
  protected override async addIdentifier(numberOrCode: string) {
    await services.get(ApiClient).request({
      client: 'gateway',
      method: 'POST',
      path: '/app-zurize/me/add-zurize-idn',
      body: { ZurizeCode: numberOrCode },
      member: true,
    })
  }
}
