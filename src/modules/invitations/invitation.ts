import { bool, date, encrypted, local, long, optional, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'

/** What a member has sent to a friend, and what became of it. */
export class Invitation extends defineModel(
  'VyrInvitationDatabaseModel',
  () => ({
    invitationId: long({ json: 'id' }),
    customerId: optional(long()),
    /** Once the friend has registered. */
    targetCustomerId: optional(long()),
    status: optional(text()),
    /** When it was sent. */
    auditCD: optional(date()),
    detailsLoaded: local(bool()),
    ...encrypted({
      targetEmail: optional(text()),
      firstName: optional(text()),
      middleName: optional(text()),
      lastName: optional(text()),
      statusName: optional(text()),
      expirationDate: optional(date()),
      enrollmentDate: optional(date()),
      awardedDate: optional(date()),
    }),
  }),
  { id: 'invitationId', boundTo: 'member' },
) {
  get friend() {
    return [this.firstName, this.middleName, this.lastName].filter(Boolean).join(' ')
  }

  get canBeResent() {
    return this.status === 'S'
  }
}
