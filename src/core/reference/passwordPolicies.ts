import { ApiConfig } from '../configuration'
import { long, optional, text } from '../database/fields'
import { defineModel } from '../database/model'
import { isPlatformSince } from '../network/endpoints'
import { listResource } from '../network/resource'
import { services } from '../services'

/** A rule for new passwords, and what the member reads when it is broken. */
export class VyrPasswordPolicyDatabaseModel extends defineModel(
  'VyrPasswordPolicyDatabaseModel',
  () => ({
    passwordPolicyId: long({ json: 'id' }),
    /** A regular expression. */
    rule: optional(text()),
    message: optional(text()),
    channel: optional(text()),
    status: optional(text()),
  }),
  { id: 'passwordPolicyId', boundTo: 'programme' },
) {}

export class PasswordPolicyRepository {
  readonly policies = listResource(VyrPasswordPolicyDatabaseModel, () => ({
    client: 'platform',
    path: '/password-policies',
    query: { status: 'A', ...(!isPlatformSince('5.13.1') && { channel: services.get(ApiConfig).secondChannelCode }) },
  }))
}
