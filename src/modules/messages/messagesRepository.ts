import { map } from 'rxjs'
import { DatabaseService } from '../../core/database/database'
import { ApiClient, type Client } from '../../core/network/apiClient'
import { ApiNotFoundException, isRefusal, NetworkTimeoutException } from '../../core/network/errors'
import { path } from '../../core/network/path'
import { countChange, itemResource, listResource } from '../../core/network/resource'
import { services } from '../../core/services'
import { attachmentKey, VyrMessagesFilesService } from './attachments'
import { MessageModel, UnreadMessagesCount } from './message'

/** Sent, delivered or read; the first two mean unread. */
const statuses = ['S', 'V', 'A']
const channel = 'O'

/** The member's inbox. */
export class MessagesRepository {
  readonly #client: Client
  readonly #list
  readonly #one
  readonly #count

  constructor(client: Client = 'platform') {
    this.#client = client
    this.#list = listResource(MessageModel, () => ({
      client,
      path: '/me/messages',
      query: { channel, statuses: statuses.toSorted().join() },
      member: true,
    }))
    this.#one = itemResource(
      MessageModel,
      (id) => ({
        client,
        path: path`/me/messages/${id}`,
        member: true,
        complete: async (message, ask) => ({
          ...(message as object),
          attachments: await ask({ client, path: path`/me/messages/${id}/attachments`, member: true }),
        }),
      }),
      // The list has no texts.
      ({ detailsLoaded }) => detailsLoaded,
    )
    const count = (status: string) => ({ client, path: '/me/messages-count', query: { channel, status }, member: true })
    this.#count = itemResource(UnreadMessagesCount, (_: void) => ({
      ...count('S'),
      async complete(first, ask) {
        const answers = [first, await ask(count('V'))] as { count?: number | string | null }[]
        return { count: answers.reduce((sum, { count }) => sum + Number(count ?? 0), 0) }
      },
    }))
  }

  /** The newest first. */
  watchMessages() {
    return this.#list
      .watch()
      .pipe(map((all) => all.filter(({ status }) => statuses.includes(status ?? '')).toSorted(newestFirst)))
  }

  watchMessage(id: number) {
    return this.#one.watch(id)
  }

  watchUnreadCount() {
    return this.#count.watch().pipe(map((stored) => stored?.count ?? 0))
  }

  async refreshMessages() {
    await this.#list.refresh()
    this.#count.reread()
  }

  /** One more has come. Never fails. */
  rereadMessages() {
    this.#list.reread()
    this.#count.reread()
  }

  refreshMessage(id: number) {
    return this.#one.refresh(id)
  }

  async acknowledge(id: number) {
    await this.#tell(id, 'acknowledge')
    countChange(MessageModel)
    await services.get(DatabaseService).write([MessageModel], (tx) => {
      const stored = tx.all(MessageModel).get(id)
      if (stored) tx.put(MessageModel, [new MessageModel({ ...stored, status: 'A' })])
    })
    this.#count.reread()
  }

  async delete(id: number) {
    const database = services.get(DatabaseService)
    const stored = await database.getById(MessageModel, id)
    try {
      await this.#tell(id, 'delete')
    } catch (error) {
      if (!(await this.#isGone(id, error))) throw error
    }
    countChange(MessageModel)
    try {
      await database.write([MessageModel], (tx) => tx.remove(MessageModel, [id]))
      const files = services.get(VyrMessagesFilesService)
      for (const attachment of stored?.attachments ?? []) await files.remove(attachmentKey(id, attachment))
    } finally {
      this.rereadMessages()
    }
  }

  /** On another phone the member was quicker, or only the answer was lost. */
  async #isGone(id: number, error: unknown) {
    if (error instanceof ApiNotFoundException) return true
    if (isRefusal(error)) return false
    const looked = this.#one.reread(id)
    // Nobody waits a second time for a network that is so slow.
    if (error instanceof NetworkTimeoutException) return false
    await looked
    return !(await services.get(DatabaseService).getById(MessageModel, id))
  }

  #tell(id: number, what: 'acknowledge' | 'delete') {
    const call = { client: this.#client, method: 'POST', path: path`/me/messages/${id}/${what}`, member: true } as const
    return services.get(ApiClient).request(call)
  }
}

const newestFirst = (a: MessageModel, b: MessageModel) =>
  (b.sendDate?.getTime() ?? 0) - (a.sendDate?.getTime() ?? 0) || b.messageId - a.messageId
