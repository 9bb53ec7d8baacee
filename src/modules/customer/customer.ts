import { bool, date, encrypted, list, long, one, optional, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'
import { addressFields } from '../../core/reference/address'

/** A postal address. A member's contact data lie in it too; the town where he lives is its `additionalInfo`. */
export class Address extends defineModel('Address', () => addressFields) {}

/** The member's consents. In a change, null leaves a consent as it is. */
export class CustomerPermissions extends defineModel('CustomerPermissions', () => ({
  sms: optional(bool()),
  push: optional(bool()),
  email: optional(bool()),
  post: optional(bool()),
  phone: optional(bool()),
  info: optional(bool()),
  adverts: optional(bool()),
  facebook: optional(bool()),
  segmentation: optional(bool()),
  removeAvatar: optional(bool()),
  fbMessenger: optional(bool()),
  receipt: optional(bool()),
})) {}

export class CustomerAttributeValue extends defineModel('CustomerAttributeValue', () => ({
  code: text(),
  value: optional(text()),
})) {}

export class CustomerIdentifier extends defineModel('CustomerIdentifier', () => ({
  identifierNo: optional(text()),
})) {}

/** The member who is logged in. */
export class Customer extends defineModel(
  'ExtCustomerDatabaseModel',
  () =>
    encrypted({
      id: long(),
      status: optional(text()),
      statusName: optional(text()),
      title: optional(text()),
      firstName: optional(text()),
      middleName: optional(text()),
      lastName: optional(text()),
      language: optional(text()),
      accountId: optional(long()),
      loanEnabled: optional(bool()),
      redemptionEnabled: optional(bool()),
      mainIdentifier: optional(text()),
      login: optional(text()),
      birthDate: optional(date()),
      gender: optional(text()),
      preferredChannel: optional(text()),
      nationality: optional(text()),
      guardianId: optional(long()),
      enrolmentDate: optional(date()),
      enrolmentChannel: optional(text()),
      emailConfirmed: optional(bool()),
      termAndConditionAcceptedDate: optional(date()),
      pointExpirationDisabled: optional(bool()),
      childEnrolmentEnabled: optional(bool()),
      mainPointsBalance: optional(long()),
      anonymized: optional(bool()),
      householdJoinDate: optional(date()),
      householdLockDate: optional(date()),
      mobileId: optional(text()),
      mobileSystem: optional(text()),
      blacklistReason: optional(text()),
      websiteAccess: optional(bool()),
      facebookConnected: optional(bool()),
      mobileConnected: optional(bool()),
      clearedData: optional(bool()),
      loginBlocked: optional(bool()),
      signed: optional(bool()),
      blockedReason: optional(text()),
      incompleteData: optional(bool()),
      passwordExpirationDate: optional(date()),
      promoterCustomerId: optional(long()),
      partnerCode: optional(text()),
      salutation: optional(text()),
      address: optional(one(Address)),
      permissions: optional(one(CustomerPermissions)),
      attributes: optional(list(CustomerAttributeValue)),
      /** One letter for each social account that opens this one. */
      socialsConnected: optional(list(text())),
      identifiers: optional(list(CustomerIdentifier)),
      lotteryConsent: optional(bool()),
    }),
  {
    id: 0,
    boundTo: 'member',
    // An answer without them says nothing about the linked accounts.
    join: ({ socialsConnected }, stored) => ({ socialsConnected: socialsConnected ?? stored.socialsConnected }),
  },
) {
  /** The number on the loyalty card, if the member has one. */
  get identifierNumber() {
    return this.identifiers?.[0]?.identifierNo ?? null
  }
}

/** Whoever signed up with an account elsewhere has no password here. */
export function isFederatedCustomer({ attributes }: Customer) {
  const provider = attributes?.find(({ code }) => code === 'IDENTITY_PROVIDER')?.value
  return !!provider && provider !== 'Cognito'
}

/** The member's picture as base64 text. */
export class CustomerAvatar extends defineModel(
  'VyrCustomerAvatarDatabaseModel',
  () => encrypted({ avatar: optional(text()) }),
  { id: 0, boundTo: 'member' },
) {}
