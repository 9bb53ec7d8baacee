import { showSuccessSheet } from '../../../core/dialogs/dialogs'
import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Card } from '../../../core/ui/Card'
import { ItemList } from '../../../core/ui/lists/ItemList'
import { type SwipeAction, SwipeableRow } from '../../../core/ui/SwipeableRow'
import { ListSkeleton } from '../../../core/ui/screens/Skeletons'
import { defineScreen } from '../../../core/ui/screens/screen'
import { VyrScreenModel } from '../../../core/ui/screens/screenModel'
import { tapsAbout } from '../../../core/ui/screens/tapsAbout'
import type { MessageModel } from '../../messages/message'
import { MessagesRepository } from '../../messages/messagesRepository'
import { messageDetails } from '../../messages/routes'
import { sentAt } from '../../messages/sentAt'
import styles from './MessagesScreen.module.css'

class MessagesScreenModel extends VyrScreenModel {
  /** null until they have come. */
  messages: readonly MessageModel[] | null = null

  override load() {
    this.watch(services.get(MessagesRepository).watchMessages(), (messages) => {
      this.messages = messages
    })
  }

  override refresh() {
    return services.get(MessagesRepository).refreshMessages()
  }

  markAsRead(id: number) {
    return this.act(() => services.get(MessagesRepository).acknowledge(id))
  }

  async delete(id: number) {
    if (await this.act(() => services.get(MessagesRepository).delete(id)))
      showSuccessSheet(t('ext.messages.details.remove_success'))
  }
}

const actionsFor = (model: MessagesScreenModel, { messageId, isUnread }: MessageModel): readonly SwipeAction[] => {
  const remove = {
    icon: 'core/delete_icon',
    text: t('ext.messages.list.remove'),
    name: 'messages_item_delete_action',
    destructive: true,
    run: () => model.delete(messageId),
  } as const
  if (!isUnread) return [remove]
  const markAsRead = {
    icon: 'core/thick',
    text: t('ext.messages.list.mark_as_read'),
    name: 'messages_item_mark_as_read_action',
    run: () => model.markAsRead(messageId),
  } as const
  return [markAsRead, remove]
}

const MessageRow = ({ message: { messageId, subject, sendDate, isUnread } }: { message: MessageModel }) => (
  <Card
    className={`${styles.row} ${isUnread ? styles.unread : ''}`}
    name="messages_item_tap"
    data-key="messages_item_tap_gesture"
    {...tapsAbout('Message', messageId)}
    onClick={() => services.get(NavigationService).pushNamed(messageDetails, { messageId })}
  >
    <span className={styles.words}>
      <span className={styles.subject}>{subject}</span>
      {sendDate && <span className={styles.date}>{sentAt(sendDate)}</span>}
    </span>
    {isUnread && <span className={styles.marker} role="img" aria-label={t('ext.messages.list.unread')} />}
  </Card>
)

export const MessagesScreen = defineScreen({
  model: () => new MessagesScreenModel(),
  title: ({ messages }) =>
    messages ? t('ext.messages.list.title_count', { count: messages.length }) : t('ext.messages.list.title'),
  titleAtOnce: true,
  guest: { text: 'ext.messages.list.guest', picture: 'messages/empty_large' },
  empty: ({ messages }) => !messages?.length && { text: 'ext.messages.list.empty', picture: 'messages/empty_large' },
  loading: () => <ListSkeleton rows={10} picture={false} />,
  body: ({ model }) => (
    <div className={styles.list}>
      <ItemList items={model.messages!} id={({ messageId }) => messageId} gap={12} rowHeight={96}>
        {(message) => (
          <SwipeableRow actions={actionsFor(model, message)}>
            <MessageRow message={message} />
          </SwipeableRow>
        )}
      </ItemList>
    </div>
  ),
})
