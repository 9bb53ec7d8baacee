import { ApiClient } from '../../core/network/apiClient'
import { isRefusal } from '../../core/network/errors'
import { services } from '../../core/services'
import { CustomerService } from '../customer/customerService'
import { PointsRepository } from '../points/pointsRepository'
import { IdentifiersRepository } from './identifiersRepository'

export class IdentifiersApi {
  /** Adds a card to the member's account; what depends on it is fetched anew behind it. */
  async addCard(number: string, securityCode?: string) {
    const adding = this.addIdentifier(number, securityCode)
    // Without an answer it may be there all the same.
    await adding.catch((error) => {
      if (!isRefusal(error)) this.#reread()
      throw error
    })
    this.#reread()
  }

  #reread() {
    services.get(CustomerService).rereadCustomer()
    services.get(PointsRepository).rereadBalance()
    services.get(IdentifiersRepository).rereadIdentifiers()
  }

  protected async addIdentifier(identifierNo: string, identifierSecretNo?: string) {
    await services.get(ApiClient).request({
      client: 'platform',
      method: 'POST',
      path: '/me/identifier-requests',
      body: { identifierNo, ...(identifierSecretNo && { identifierSecretNo }) },
      member: true,
    })
  }
}
