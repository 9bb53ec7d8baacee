import { toBase64 } from '../../core/base64'
import { DatabaseService } from '../../core/database/database'
import { ApiException } from '../../core/errors'
import { longestAvatar } from '../../core/files/imagePolicies'
import { ApiClient } from '../../core/network/apiClient'
import { ImageRejection } from '../../core/network/downloadLimits'
import { MembersBackEnd } from '../../core/network/endpoints'
import { networkBoundResource } from '../../core/network/resource'
import { services } from '../../core/services'
import { CustomerAvatar } from './customer'

const none = new Set(['NOT_FOUND', 'INVALID_RESOURCE_VERSION'])
/** One that is too large never shows: its megabytes aren't fetched again at each look. */
const hasNone = (error: unknown) =>
  error instanceof ImageRejection || (error instanceof ApiException && none.has(error.code))

/** The member's picture: an image, or a text that holds one. */
export const avatarResource = () =>
  networkBoundResource<CustomerAvatar | null, void>({
    model: CustomerAvatar,
    source: () => ({ client: services.get(MembersBackEnd).client, path: '/me/avatar', member: true }),
    key: () => '',
    async fetch(call) {
      try {
        const picture = await services.get(ApiClient).download(call, { maxBytes: longestAvatar })
        const avatar = picture.type.includes('application/json')
          ? await picture.text()
          : toBase64(new Uint8Array(await picture.arrayBuffer()))
        return (tx) => tx.put(CustomerAvatar, [new CustomerAvatar({ avatar })])
      } catch (error) {
        if (hasNone(error)) return (tx) => tx.remove(CustomerAvatar, [0])
        throw error
      }
    },
    stored: () => services.get(DatabaseService).watchById(CustomerAvatar, 0),
  })
