import { registerFiles } from '../../core/files/registerFiles'
import type { Module } from '../../core/module'
import { link, number } from '../../core/navigation/link'
import { VyrMessagesFilesService } from './attachments'
import { messageDetails, messagesList } from './routes'
import { UnreadMessagesCount, UnreadMessagesRepository } from './unreadMessages'

export const messagesModule: Module = {
  name: 'messages',
  services(services) {
    services.lazy(UnreadMessagesRepository, () => new UnreadMessagesRepository())
    registerFiles(services, VyrMessagesFilesService, ['member', 'programme', 'project', 'language'])
  },
  models: [UnreadMessagesCount],
  links: [
    link({ path: '/messages', opens: messagesList }),
    link({ path: '/messages/*', opens: messageDetails, args: number('messageId') }),
  ],
}
