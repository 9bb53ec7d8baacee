import { firstValueFrom } from 'rxjs'
import { isRefusal } from '../../core/errors'
import { ApiClient } from '../../core/network/apiClient'
import { services } from '../../core/services'
import { sideValue } from '../../core/sideValue'
import { waitBriefly } from '../../core/waitBriefly'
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
    try {
      await services.get(ApiClient).request({
        client: 'platform',
        method: 'POST',
        path: '/me/identifier-requests',
        body: { identifierNo, ...(identifierSecretNo && { identifierSecretNo }) },
        member: true,
      })
    } catch (error) {
      // One whose answer was lost is his already, and a second try would be refused.
      const cards = services.get(IdentifiersRepository)
      if (!isRefusal(error)) await waitBriefly(cards.rereadIdentifiers())
      const own = await firstValueFrom(sideValue(cards.watchIdentifiers(), []))
      if (!own.some((card) => card.identifierNo === identifierNo)) throw error
    }
  }
}
