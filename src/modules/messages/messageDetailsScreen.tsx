import { combineLatest, firstValueFrom } from 'rxjs'
import { LauncherService } from '../../core/device/launcher'
import { showSuccessSheet } from '../../core/dialogs/dialogs'
import { NoDataError } from '../../core/errors'
import { formatTimeAndDate } from '../../core/format/dates'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { HtmlContentView, prepareHtml } from '../../core/ui/html/HtmlContentView'
import { IconButton } from '../../core/ui/IconButton'
import { LinkifiedText } from '../../core/ui/LinkifiedText'
import { TextSkeleton } from '../../core/ui/screens/Skeletons'
import { defineScreen } from '../../core/ui/screens/screen'
import { FreshScreenModel } from '../../core/ui/screens/screenModel'
import type { Close } from '../../core/ui/screens/sheet'
import { AttachmentRow } from './AttachmentRow'
import { attachmentKey, VyrMessagesFilesService } from './attachments'
import type { MessageAttachmentModel, MessageModel } from './message'
import styles from './messageDetailsScreen.module.css'
import { MessagesRepository } from './messagesRepository'

type Texts = 'messages.details' | 'ext.messages.details'

class MessageDetailsScreenModel extends FreshScreenModel {
  message: MessageModel | null = null
  #deleting = false
  readonly #texts: Texts
  readonly #id: number
  readonly #close: Close<void>

  constructor(texts: Texts, { messageId }: { messageId: number }, close: Close<void>) {
    super()
    this.#texts = texts
    this.#id = messageId
    this.#close = close
  }

  override load() {
    // Without it the message still has its words.
    const prepared = prepareHtml().catch(() => undefined)
    this.watch(combineLatest([services.get(MessagesRepository).watchMessage(this.#id), prepared]), ([message]) => {
      if (this.#deleting) return
      if (!message?.detailsLoaded) throw new NoDataError(`No message ${this.#id}`)
      this.message = message
      this.error = null
      if (message.isUnread) this.#acknowledge()
    })
  }

  override refresh() {
    return services.get(MessagesRepository).refreshMessage(this.#id)
  }

  override get analyticsItem() {
    return { type: 'Message', value: this.#id }
  }

  /** What fails here succeeds at the next look. */
  #acknowledge() {
    services
      .get(MessagesRepository)
      .acknowledge(this.#id)
      .catch(() => undefined)
  }

  async delete() {
    this.#deleting = true
    this.#deleting = await this.act(() => services.get(MessagesRepository).delete(this.#id))
    if (!this.#deleting) return
    this.#close()
    showSuccessSheet(t(`${this.#texts}.remove_success`))
  }

  openAttachment(attachment: MessageAttachmentModel) {
    // What it is called comes from outside: a name, never a place.
    const name = attachment.name?.split(/[\\/]/).at(-1)
    if (!name) return
    return this.act(async () => {
      const files = services.get(VyrMessagesFilesService)
      const file = await firstValueFrom(files.watch(attachmentKey(this.#id, attachment)))
      await services.get(LauncherService).launchFile(new File([file], name, { type: file.type }))
    })
  }
}

interface Props {
  model: MessageDetailsScreenModel
  /** When a plain message was sent. */
  plainDate: (date: Date) => string
}

function Message({ model, plainDate }: Props) {
  const { messageId, subject, sendDate, messageBody, htmlFormat, attachments } = model.message!
  return (
    <article className={styles.message}>
      <header>
        <h2>{subject}</h2>
        {sendDate && <p>{(htmlFormat ? formatTimeAndDate : plainDate)(sendDate)}</p>}
      </header>
      {messageBody &&
        (htmlFormat ? (
          <HtmlContentView isPage html={messageBody} data-key="message_details_screen_web_view" />
        ) : (
          <LinkifiedText>{messageBody}</LinkifiedText>
        ))}
      {!!attachments?.length && (
        <ul data-key="message_details_screen_attachments_list">
          {attachments.map((attachment, at) => (
            <AttachmentRow
              // biome-ignore lint/suspicious/noArrayIndexKey: one may have no id
              key={at}
              messageId={messageId}
              attachment={attachment}
              open={() => model.openAttachment(attachment)}
            />
          ))}
        </ul>
      )}
    </article>
  )
}

interface Edition {
  texts: Texts
  plainDate?: Props['plainDate']
}

export const messageDetailsScreen = ({ texts, plainDate = formatTimeAndDate }: Edition) =>
  defineScreen({
    model: (args: { messageId: number }, close: Close<void>) => new MessageDetailsScreenModel(texts, args, close),
    title: `${texts}.title`,
    kind: 'form',
    actions: ({ model }) => (
      <IconButton
        icon="core/delete_icon"
        name="delete_button"
        label={t('core.common.delete')}
        onClick={() => model.delete()}
      />
    ),
    loading: TextSkeleton,
    body: ({ model }) => <Message model={model} plainDate={plainDate} />,
  })
