import { bool, long, optional, text } from '../database/fields'
import { defineModel } from '../database/model'
import { ApiException, isRefusal } from '../errors'
import { ApiClient, type Call } from '../network/apiClient'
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

const mine: Call = { client: 'platform', path: '/me/security-questions', member: true }
const disabled = 'CUSTOMER_SECURITY_QUESTIONS_DISABLED'

export class SecurityQuestionsRepository {
  readonly questions = listResource(VyrSecurityQuestionDatabaseModel, () => ({
    client: 'platform',
    path: '/security-questions',
    none: [disabled],
    beside: services.get(VyrAuthorizationService).isAuthorized ? [mine] : [],
    async complete(all: readonly Question[], ask) {
      if (!services.get(VyrAuthorizationService).isAuthorized) return all
      const answered = new Set(
        ((await ask(mine).catch(noneWhenDisabled)) as readonly Question[]).map(({ id }) => `${id}`),
      )
      return all.map((one) => ({ ...one, answered: answered.has(`${one.id}`) }))
    },
  }))

  addAnswer(questionId: number, answer: string) {
    return this.#send({ method: 'POST', path: '/me/security-answers', body: { questionId, answer } })
  }

  changeAnswer(questionId: number, answer: string) {
    return this.#send({ method: 'PUT', path: `/me/security-answers/${questionId}`, body: { answer } })
  }

  deleteAnswer(questionId: number) {
    return this.#send({ method: 'DELETE', path: `/me/security-answers/${questionId}` })
  }

  /** Without an answer it may have been done all the same: the list tells. */
  async #send(call: Omit<Call, 'client'>) {
    try {
      await services.get(ApiClient).request({ client: 'platform', member: true, ...call })
    } catch (error) {
      if (!isRefusal(error)) this.questions.reread()
      throw error
    }
    await this.questions.reread()
  }
}

function noneWhenDisabled(error: unknown) {
  if (error instanceof ApiException && error.code === disabled) return []
  throw error
}
