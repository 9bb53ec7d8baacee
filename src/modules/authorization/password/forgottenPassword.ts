import { spend } from '../../../core/changes/spend'
import { ToldException } from '../../../core/errors'
import { ApiClient, type Call } from '../../../core/network/apiClient'
import { path } from '../../../core/network/path'
import { VyrSecurityQuestionDatabaseModel } from '../../../core/reference/securityQuestions'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { FormValidators } from '../../../core/ui/fields/formValidators'

const post = (path: string, body: object): Call => ({ client: 'platform', method: 'POST', path, body })

/** What a member has chosen to be asked. */
export async function securityQuestionsOf(login: string) {
  const call: Call = { client: 'platform', path: path`/customer-security-questions/${login}` }
  const questions = await services.get(ApiClient).getList(VyrSecurityQuestionDatabaseModel, call)
  if (!questions.length) throw new ToldException(t('core.errors.customer_security_questions.unavailable'))
  return questions
}

/** Gives a token for a new password; refuses a wrong answer. */
export async function checkAnswers(login: string, answers: readonly { questionId: number; answer: string }[]) {
  const call = post(path`/customer-security-questions/${login}/validate`, { answers })
  return ((await services.get(ApiClient).request(call)).data as { token?: string }).token
}

/** Has a mail sent with a link to set a new password. Not every member's login is his address. */
export async function requestPasswordReset(login: string) {
  const address = await services.get(FormValidators).email()
  const body = address?.validate(login) ? { login } : { email: login }
  await services.get(ApiClient).request(post('/password-reset', body))
}

export const resetPasswordWithToken = (token: string | undefined, newPassword: string) =>
  services.get(ApiClient).request(post('/password-change', { token, newPassword, confirmPassword: newPassword }))

/** A link and a token serve once: when the answer is lost, the new password may hold all the same. */
export const setOnce = (send: () => Promise<unknown>) =>
  spend({
    name: 'password reset',
    send,
    changes: [],
    reread: () => undefined,
    unclear: t('customer.password_change.unclear'),
  })
