import { bool, date, encrypted, list, local, long, optional, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'
import { searchText } from '../../core/database/searchText'

export class MessageAttachmentModel extends defineModel('MessageAttachmentModel', () => ({
  id: optional(long()),
  name: optional(text()),
  contentType: optional(text()),
})) {}

export class MessageModel extends defineModel(
  'VyrMessageDatabaseModel',
  () => ({
    messageId: long({ json: 'id' }),
    sendDate: optional(date()),
    status: optional(text()),
    detailsLoaded: local(bool()),
    helperSearch: searchText(['subject'], { orNull: true }),
    ...encrypted({
      sentTo: optional(text()),
      subject: optional(text()),
      channel: optional(text()),
      channelName: optional(text()),
      statusName: optional(text()),
      eventType: optional(text()),
      errorCode: optional(text()),
      error: optional(text()),
      bounceType: optional(text()),
      bounceTypeName: optional(text()),
      messageBody: optional(text()),
      /** The body is HTML. */
      htmlFormat: optional(bool()),
      attachments: optional(list(MessageAttachmentModel)),
    }),
  }),
  {
    id: 'messageId',
    boundTo: 'member',
    keep: ['error', 'errorCode', 'bounceType', 'bounceTypeName', 'messageBody', 'htmlFormat', 'attachments'],
  },
) {
  get isUnread() {
    return this.status !== 'A'
  }
}

export class UnreadMessagesCount extends defineModel(
  'VyrUnreadMessagesCountDatabaseModel',
  () => ({ count: optional(long()) }),
  { id: 0, boundTo: 'member' },
) {}
