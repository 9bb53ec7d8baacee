import type { Module } from '../../../core/module'
import { UnreadMessagesRepository } from '../../messages/unreadMessages'

export const extMessagesModule: Module = {
  name: 'ext/messages',
  services: (services) => services.lazy(UnreadMessagesRepository, () => new UnreadMessagesRepository('gateway')),
}
