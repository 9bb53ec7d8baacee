import { bool, encrypted, long, optional, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'

/** A loyalty card of the member. */
export class Identifier extends defineModel(
  'VyrIdentifierDatabaseModel',
  () =>
    encrypted({
      id: long(),
      identifierNo: optional(text()),
      identifierTypeCode: optional(text()),
      identifierTypeDescription: optional(text()),
      status: optional(text()),
      statusName: optional(text()),
      redemptionEnabled: optional(bool()),
      ordered: optional(bool()),
      virtualGoogleCard: optional(bool()),
      virtualAppleCard: optional(bool()),
    }),
  { id: 'id', boundTo: 'member' },
) {}
