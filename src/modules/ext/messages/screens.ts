import { messageDetailsScreen } from '../../messages/messageDetailsScreen'
import { messagesScreen } from '../../messages/messagesScreen'

export const MessagesScreen = messagesScreen({
  texts: 'ext.messages',
  readName: 'messages_item_mark_as_read_action',
  itemKey: 'messages_item_tap_gesture',
})

export const ExtMessageDetailsScreen = messageDetailsScreen({ texts: 'ext.messages.details' })
