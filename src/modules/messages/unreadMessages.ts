import { map } from 'rxjs'
import { long, optional } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'
import type { Client } from '../../core/network/apiClient'
import { itemResource } from '../../core/network/resource'

export class UnreadMessagesCount extends defineModel(
  'VyrUnreadMessagesCountDatabaseModel',
  () => ({ count: optional(long()) }),
  { id: 0, boundTo: 'member' },
) {}

/** How many messages the member hasn't read. */
export class UnreadMessagesRepository {
  readonly #count

  constructor(client: Client = 'platform') {
    const sent = (status: string) => ({
      client,
      path: '/me/messages-count',
      query: { channel: 'O', status },
      member: true,
    })
    this.#count = itemResource(UnreadMessagesCount, (_: void) => ({
      ...sent('S'),
      // Sent and delivered both mean unread.
      async complete(first, ask) {
        const answers = [first, await ask(sent('V'))] as { count?: number | string | null }[]
        return { count: answers.reduce((sum, { count }) => sum + Number(count ?? 0), 0) }
      },
    }))
  }

  watchCount() {
    return this.#count.watch().pipe(map((stored) => stored?.count ?? 0))
  }
}
