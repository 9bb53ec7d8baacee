import { showSuccessSheet } from '../../core/dialogs/dialogs'
import { formatTimeAndDate } from '../../core/format/dates'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Card } from '../../core/ui/Card'
import { ColumnList } from '../../core/ui/lists/ColumnList'
import { ItemList } from '../../core/ui/lists/ItemList'
import { SearchButton } from '../../core/ui/lists/SearchButton'
import type { SearchSource } from '../../core/ui/lists/searchSource'
import { type SwipeAction, SwipeableRow } from '../../core/ui/SwipeableRow'
import { PageBody } from '../../core/ui/screens/PageBody'
import { ListSkeleton } from '../../core/ui/screens/Skeletons'
import { defineScreen } from '../../core/ui/screens/screen'
import { FreshScreenModel } from '../../core/ui/screens/screenModel'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import type { MessageModel } from './message'
import { MessagesRepository } from './messagesRepository'
import styles from './messagesScreen.module.css'
import { messageDetails } from './routes'

interface Edition {
  texts: 'messages' | 'ext.messages'
  /** Under this name analytics count who marks one as read. */
  readName: string
  listKey?: string
  itemKey?: string
  search?: SearchSource<MessageModel>
  plainRows?: true
  /** Two side by side on a large screen. */
  inColumns?: true
}

class MessagesScreenModel extends FreshScreenModel {
  messages: readonly MessageModel[] = []

  constructor(readonly edition: Edition) {
    super()
  }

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
      showSuccessSheet(t(`${this.edition.texts}.details.remove_success`))
  }
}

const actionsFor = (model: MessagesScreenModel, { messageId, isUnread }: MessageModel): readonly SwipeAction[] => {
  const { texts, readName } = model.edition
  const remove = {
    icon: 'core/delete_icon',
    text: t(`${texts}.list.remove`),
    name: 'messages_item_delete_action',
    destructive: true,
    run: () => model.delete(messageId),
  } as const
  if (!isUnread) return [remove]
  const markAsRead = {
    icon: 'core/thick',
    text: t(`${texts}.list.mark_as_read`),
    name: readName,
    run: () => model.markAsRead(messageId),
  } as const
  return [markAsRead, remove]
}

interface RowProps {
  message: MessageModel
  /** Only the marker tells that it is unread. */
  plain?: boolean
  /** Under this name analytics count its taps. */
  name: string
  'data-key'?: string
}

export const MessageRow = ({ message: { messageId, subject, sendDate, isUnread }, plain, ...named }: RowProps) => (
  <Card
    className={`${styles.row} ${plain ? styles.plain : isUnread ? styles.unread : ''}`}
    {...named}
    {...tapsAbout('Message', messageId)}
    onClick={() => services.get(NavigationService).pushNamed(messageDetails, { messageId })}
  >
    <span className={styles.words}>
      <span className={styles.subject}>{subject}</span>
      {sendDate && <span className={styles.date}>{formatTimeAndDate(sendDate)}</span>}
    </span>
    {isUnread && <span className={styles.marker} role="img" aria-label={t('ext.messages.list.unread')} />}
  </Card>
)

/** The member's inbox. */
export const messagesScreen = (edition: Edition) => {
  const List = edition.inColumns ? ColumnList : ItemList
  return defineScreen({
    model: () => new MessagesScreenModel(edition),
    title: ({ messages }) => t(`${edition.texts}.list.title_count`, { count: messages.length }),
    titleAtOnce: `${edition.texts}.list.title`,
    guest: { text: `${edition.texts}.list.guest`, picture: 'messages/empty_large' },
    empty: ({ messages }) =>
      !messages.length && { text: `${edition.texts}.list.empty`, picture: 'messages/empty_large' },
    actions: () => edition.search && <SearchButton source={edition.search} />,
    kind: edition.inColumns ? 'columns' : 'list',
    loading: () => <ListSkeleton rows={10} picture={false} />,
    body: ({ model }) => (
      <PageBody className={styles.list} data-key={edition.listKey}>
        <List items={model.messages} id={({ messageId }) => messageId} gap={12} rowHeight={126}>
          {(message) => (
            <SwipeableRow label={message.subject} actions={actionsFor(model, message)}>
              <MessageRow
                message={message}
                plain={edition.plainRows}
                name="messages_item_tap"
                data-key={edition.itemKey}
              />
            </SwipeableRow>
          )}
        </List>
      </PageBody>
    ),
  })
}
