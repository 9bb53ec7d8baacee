import { DatabaseService } from '../../core/database/database'
import { ApiClient } from '../../core/network/apiClient'
import { MembersBackEnd } from '../../core/network/endpoints'
import { networkBoundResource } from '../../core/network/resource'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { Customer } from './customer'

const client = () => services.get(MembersBackEnd).client
const database = () => services.get(DatabaseService)

/** What the back end knows of the member. */
export class CustomerRecord {
  static readonly standard = () => new CustomerRecord()

  readonly #resource = networkBoundResource<Customer | null, void>({
    model: Customer,
    source: () => ({ client: client(), path: '/me', member: true }),
    key: () => '',
    fetch: async (call) => {
      const ahead = this.#ahead
      this.#ahead = undefined
      const answer = (await ahead) ?? (await services.get(ApiClient).getJson(Customer, call))
      if (!answer) return (tx) => tx.remove(Customer, [0])
      return (tx) => {
        const isKnown = answer.socialsConnected || tx.all(Customer).size
        tx.put(Customer, [isKnown ? answer : new Customer({ ...answer, socialsConnected: channelOfSession() })])
      }
    },
    stored: () => database().watchById(Customer, 0),
  })
  /** Of the session that opens now; null: ask again. */
  #ahead: Promise<Customer | null> | undefined

  watch = () => this.#resource.watch()
  refresh = () => this.#resource.refresh()
  reread = () => this.#resource.reread()

  /** Whoever is stored, without a look at the back end. */
  stored = () => database().getById(Customer, 0)

  /** Asks for the member whose session is about to open: the next fetch takes the answer. */
  askAhead(authorization: string) {
    const asked = services.get(ApiClient).getJson(Customer, { client: client(), path: '/me', authorization })
    this.#ahead = asked.catch(() => null)
  }
}

const channelOfSession = () => {
  const { socialChannel } = services.get(VyrAuthorizationService)
  return socialChannel ? [socialChannel] : null
}
