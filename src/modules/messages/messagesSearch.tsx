import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { datedLabel, fitting, type SearchSource } from '../../core/ui/lists/searchSource'
import type { MessageModel } from './message'
import { MessagesRepository } from './messagesRepository'
import { MessageRow } from './messagesScreen'
import { messageDetails } from './routes'

/** Finds messages by their subject. */
export const messagesSearch: SearchSource<MessageModel> = {
  key: 'MessagesSearch',
  title: 'messages.list.search.title',
  search: (text) => services.get(MessagesRepository).watchMessages().pipe(fitting(text)),
  refresh: () => services.get(MessagesRepository).refreshMessages(),
  id: ({ messageId }) => messageId,
  label: ({ subject, sendDate }) => datedLabel(subject, sendDate),
  open: ({ messageId }) => services.get(NavigationService).pushNamed(messageDetails, { messageId }),
  card: (message) => <MessageRow message={message} plain name="messages_search_item_tap" />,
}
