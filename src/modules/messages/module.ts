import { registerFiles } from '../../core/files/registerFiles'
import { type Module, page } from '../../core/module'
import { link, number } from '../../core/navigation/link'
import { VyrMessagesFilesService } from './attachments'
import { MessageModel, UnreadMessagesCount } from './message'
import { messageDetails, messagesList } from './routes'

const platformScreens = () => import('./platformScreens')

export const messagesModule: Module = {
  name: 'messages',
  services(services) {
    registerFiles(services, VyrMessagesFilesService, ['member', 'programme', 'project', 'language'])
  },
  models: [MessageModel, UnreadMessagesCount],
  pages: [
    page(messagesList, async () => (await platformScreens()).FilteredMessagesScreen),
    page(messageDetails, async () => (await platformScreens()).MessageDetailsScreen),
  ],
  links: [
    link({ path: '/messages', opens: messagesList }),
    link({ path: '/messages/*', opens: messageDetails, args: number('messageId') }),
  ],
}
