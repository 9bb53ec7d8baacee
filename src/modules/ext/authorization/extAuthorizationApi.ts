import { ApiClient } from '../../../core/network/apiClient'
import { services } from '../../../core/services'
import { AuthorizationApi, type AuthorizationToken, readToken } from '../../authorization/authorizationApi'

/** The brand's members log in at the partner gateway. */
export class ExtAuthorizationApi extends AuthorizationApi {
  login(username: string, password: string) {
    return this.#post('/iamKey/login', { username, password })
  }

  refresh({ refresh_token }: AuthorizationToken) {
    return this.#post('/iamKey/refresh-token', { refresh_token })
  }

  async #post(path: string, body: unknown) {
    return readToken((await services.get(ApiClient).request({ client: 'gateway', method: 'POST', path, body })).data)
  }
}
