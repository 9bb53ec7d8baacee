import { bool, long, optional, text } from '../database/fields'
import { defineModel } from '../database/model'
import type { Call } from '../network/apiClient'
import { ApiException } from '../network/errors'
import { listResource } from '../network/resource'
import { services } from '../services'
import { VyrAuthorizationService } from '../session'

export class VyrSecurityQuestionDatabaseModel extends defineModel(
  'VyrSecurityQuestionDatabaseModel',
  () => ({
    questionId: long({ json: 'id' }),
    question: optional(text()),
    status: optional(text()),
    statusName: optional(text()),
    /** Whether the member has. The answer itself never comes here. */
    answered: bool(),
  }),
  { id: 'questionId', boundTo: 'member' },
) {}

type Question = { id: number | string }

const disabled = 'CUSTOMER_SECURITY_QUESTIONS_DISABLED'

export class SecurityQuestionsRepository {
  readonly questions = listResource(VyrSecurityQuestionDatabaseModel, () => ({
    client: 'platform',
    path: '/security-questions',
    none: [disabled],
    async complete(all: readonly Question[], ask) {
      if (!services.get(VyrAuthorizationService).isAuthorized) return all
      const mine: Call = { client: 'platform', path: '/me/security-questions', member: true }
      const answered = new Set(
        ((await ask(mine).catch(noneWhenDisabled)) as readonly Question[]).map(({ id }) => `${id}`),
      )
      return all.map((one) => ({ ...one, answered: answered.has(`${one.id}`) }))
    },
  }))
}

function noneWhenDisabled(error: unknown) {
  if (error instanceof ApiException && error.code === disabled) return []
  throw error
}
