import type { Module } from '../../core/module'
import { link, number } from '../../core/navigation/link'
import { messageDetails, messagesList } from './routes'

export const messagesModule: Module = {
  name: 'messages',
  links: [
    link({ path: '/messages', opens: messagesList }),
    link({ path: '/messages/*', opens: messageDetails, args: number('messageId') }),
  ],
}
