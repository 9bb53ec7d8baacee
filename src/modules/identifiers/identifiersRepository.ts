import { listResource } from '../../core/network/resource'
import { Identifier } from './identifier'

/** All cards of the member. The one that the brand shows at the till stands in the member's own record. */
export class IdentifiersRepository {
  static readonly standard = () => new IdentifiersRepository()

  readonly #identifiers = listResource(Identifier, () => ({
    client: 'platform',
    path: '/me/identifiers',
    member: true,
  }))

  watchIdentifiers() {
    return this.#identifiers.watch()
  }

  refreshIdentifiers() {
    return this.#identifiers.refresh()
  }

  /** After a change. Never fails. */
  rereadIdentifiers() {
    return this.#identifiers.reread()
  }
}
