import { formatDate } from '../../core/format/dates'
import { messageDetailsScreen } from './messageDetailsScreen'
import { messagesScreen } from './messagesScreen'
import { messagesSearch } from './messagesSearch'

export const FilteredMessagesScreen = messagesScreen({
  texts: 'messages',
  listKey: 'messages_screen_messages_list',
  readName: 'messages_item_mark_as_action',
  search: messagesSearch,
  plainRows: true,
  inColumns: true,
})

export const MessageDetailsScreen = messageDetailsScreen({ texts: 'messages.details', plainDate: formatDate })
