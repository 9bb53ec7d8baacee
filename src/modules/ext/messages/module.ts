import { type Module, page } from '../../../core/module'
import { messageDetails, messagesList } from '../../messages/routes'

const screens = () => import('./screens')

export const extMessagesModule: Module = {
  name: 'ext/messages',
  pages: [
    page(messagesList, async () => (await screens()).MessagesScreen),
    page(messageDetails, async () => (await screens()).ExtMessageDetailsScreen),
  ],
}
