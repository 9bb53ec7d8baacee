import { map } from 'rxjs'
import { DatabaseService } from '../../core/database/database'
import { ApiNotFoundException, isRefusal } from '../../core/errors'
import { ApiClient, type Client } from '../../core/network/apiClient'
import { MembersBackEnd } from '../../core/network/endpoints'
import { path } from '../../core/network/path'
import { countChange, itemResource, know, listResource, markModelsStale } from '../../core/network/resource'
import { services } from '../../core/services'
import { sayWhenSlow } from '../../core/ui/screens/snackbar'
import { waitBriefly } from '../../core/waitBriefly'
import { attachmentKey, VyrMessagesFilesService } from './attachments'
import { MessageModel, UnreadMessagesCount } from './message'

/** Sent, delivered or read; the first two mean unread. */
const statuses = ['S', 'V', 'A']
const channel = 'O'

/** The member's inbox. */
export class MessagesRepository {
  static readonly standard = () => new MessagesRepository(services.get(MembersBackEnd).client)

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
      (id) => {
        const attachments = { client, path: path`/me/messages/${id}/attachments`, member: true } as const
        return {
          client,
          path: path`/me/messages/${id}`,
          member: true,
          beside: [attachments],
          async complete(message: object, ask) {
            const stored = () => services.get(DatabaseService).getById(MessageModel, id)
            return { ...message, attachments: (await waitBriefly(ask(attachments))) ?? (await stored())?.attachments }
          },
        }
      },
      // The list has no texts.
      ({ detailsLoaded }) => detailsLoaded,
    )
    const count = (status: string) => ({ client, path: '/me/messages-count', query: { channel, status }, member: true })
    const delivered = count('V')
    this.#count = itemResource(UnreadMessagesCount, (_: void) => ({
      ...count('S'),
      beside: [delivered],
      async complete(first, ask) {
        const answers = [first, await ask(delivered)] as { count?: number | string | null }[]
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
    await this.#tell(id, 'acknowledge', (message) => !message?.isUnread)
    await know(MessageModel, id, { status: 'A' })
    this.#count.reread()
  }

  async delete(id: number) {
    const database = services.get(DatabaseService)
    const stored = await database.getById(MessageModel, id)
    await this.#tell(id, 'delete', (message) => !message)
    countChange(MessageModel)
    try {
      await database.write([MessageModel], (tx) => tx.remove(MessageModel, [id]))
      const files = services.get(VyrMessagesFilesService)
      for (const attachment of stored?.attachments ?? []) await files.remove(attachmentKey(id, attachment))
    } finally {
      this.rereadMessages()
    }
  }

  /** Another phone may have been quicker, and after a lost answer it looks whether it was done all the same. */
  async #tell(id: number, what: 'acknowledge' | 'delete', isDone: (message: MessageModel | null) => boolean) {
    const call = { client: this.#client, method: 'POST', path: path`/me/messages/${id}/${what}`, member: true } as const
    // If the app ends in the middle, the next start asks what has become of it.
    await markModelsStale([MessageModel, UnreadMessagesCount])
    try {
      const sent = services.get(ApiClient).request(call)
      // Nobody waits for a message to count as read.
      await (what === 'delete' ? sayWhenSlow(sent) : sent)
    } catch (error) {
      if (error instanceof ApiNotFoundException) return
      if (isRefusal(error)) throw error
      await waitBriefly(this.#one.reread(id))
      if (!isDone(await services.get(DatabaseService).getById(MessageModel, id))) throw error
    }
  }
}

const newestFirst = (a: MessageModel, b: MessageModel) =>
  (b.sendDate?.getTime() ?? 0) - (a.sendDate?.getTime() ?? 0) || b.messageId - a.messageId
