import { type Module, page } from '../../../core/module'
import { messageDetails, messagesList } from '../../messages/routes'

export const extMessagesModule: Module = {
  name: 'ext/messages',
  pages: [
    page(messagesList, async () => (await import('./screens')).MessagesScreen),
    page(messageDetails, async () => (await import('./screens')).ExtMessageDetailsScreen),
  ],
}
