import type { ReactNode } from 'react'
import { showSuccessSheet } from '../../../core/dialogs/dialogs'
import type { VyrSecurityQuestionDatabaseModel } from '../../../core/reference/securityQuestions'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Field, SecretField } from '../../../core/ui/fields/field'
import { Form } from '../../../core/ui/fields/form'
import { FormValidators } from '../../../core/ui/fields/formValidators'
import { PasswordField } from '../../../core/ui/fields/PasswordField'
import { SubmitButton } from '../../../core/ui/fields/SubmitButton'
import { TextField } from '../../../core/ui/fields/TextField'
import { ProgressBar } from '../../../core/ui/ProgressBar'
import { defineScreen } from '../../../core/ui/screens/screen'
import type { Close } from '../../../core/ui/screens/sheet'
import { StepsScreenModel } from '../../../core/ui/screens/stepsScreenModel'
import { FormPage } from '../FormPage'
import { inSentence, type LoginKind, loginField, loginKinds, loginLabel } from '../loginKinds'
import { checkAnswers, resetPasswordWithToken, securityQuestionsOf, setOnce } from './forgottenPassword'

type Step = 'login' | 'answers' | 'set'
const texts = 'authorization.forgot_password.security_questions'

class ForgotPasswordSecurityQuestionsScreenModel extends StepsScreenModel<Step> {
  readonly #validators = services.get(FormValidators)
  kinds: readonly LoginKind[] = []
  login = new Field('')
  answers: readonly { question: VyrSecurityQuestionDatabaseModel; field: Field }[] = []
  readonly password = new SecretField('', this.#validators.password())
  readonly confirmation = new SecretField(
    '',
    this.#validators.matches(() => this.password.value),
  )
  readonly form = new Form(() => this.#next())
  #token: string | undefined
  readonly #close: Close<void>

  constructor(close: Close<void>) {
    super(['login', 'answers', 'set'])
    this.#close = close
  }

  override async load() {
    this.kinds = await loginKinds()
    this.login = new Field('', loginField(this.kinds).validator)
  }

  async #next() {
    const login = this.login.value
    const done = await this.act(async () => {
      if (this.step === 'login') {
        const questions = await securityQuestionsOf(login)
        this.answers = questions.map((question) => ({
          question,
          field: new SecretField('', this.#validators.required()),
        }))
      } else if (this.step === 'answers') {
        const answers = this.answers.map(({ question, field }) => ({
          questionId: question.questionId,
          answer: field.value,
        }))
        this.#token = await checkAnswers(login, answers)
      } else await setOnce(() => resetPasswordWithToken(this.#token, this.password.value))
    })
    if (!done) return
    if (!this.isLast) return this.forward()
    this.#close()
    await showSuccessSheet(t(`${texts}.success.message`), {
      title: t(`${texts}.success.title`),
      actionLabel: t(`${texts}.success.action`),
    })
  }
}

type Model = ForgotPasswordSecurityQuestionsScreenModel
const pages: Record<Step, { headline: (model: Model) => string; fields: (model: Model) => ReactNode }> = {
  login: {
    headline: ({ kinds }) => `${t(`${texts}.login.message`)} ${inSentence(loginLabel(kinds, `${texts}.login`))}`,
    fields: ({ kinds, login }) => (
      <TextField
        data-key="authorization_forgot_password_security_questions_login_field"
        label={loginLabel(kinds, `${texts}.login`)}
        kind={loginField(kinds).kind}
        autoComplete="username"
        field={login}
      />
    ),
  },
  answers: {
    headline: () => t(`${texts}.answers.message`),
    fields: ({ answers }) =>
      answers.map(({ question, field }, at) => (
        <TextField
          key={question.questionId}
          data-key={`authorization_forgot_password_security_questions_answer_field_${at}`}
          label={question.question ?? ''}
          autoComplete="off"
          field={field}
        />
      )),
  },
  set: {
    headline: () => t(`${texts}.set.message`),
    fields: ({ password, confirmation }) => (
      <>
        <PasswordField
          data-key="authorization_forgot_password_security_questions_new_password_field"
          label={t(`${texts}.set.password`)}
          autoComplete="new-password"
          showPolicyChecklist
          field={password}
        />
        <PasswordField
          data-key="authorization_forgot_password_security_questions_confirm_password_field"
          label={t(`${texts}.set.confirm_password`)}
          autoComplete="new-password"
          field={confirmation}
        />
      </>
    ),
  },
}

/** A new password for whoever can answer his own questions. */
export const ForgotPasswordSecurityQuestionsScreen = defineScreen({
  model: (_: void, close: Close<void>) => new ForgotPasswordSecurityQuestionsScreenModel(close),
  title: `${texts}.title`,
  public: true,
  kind: 'form',
  wantsPrivacyScreen: true,
  top: ({ model }) => <ProgressBar ratio={model.progress} label={t(`${texts}.title`)} />,
  body: ({ model }) => (
    <FormPage form={model.form} headline={pages[model.step].headline(model)}>
      {pages[model.step].fields(model)}
    </FormPage>
  ),
  panel: ({ model }) => (
    <SubmitButton
      name="next_button"
      data-key={`authorization_forgot_password_security_questions_${model.step === 'set' ? 'new_password' : model.step}_next_button`}
      form={model.form}
    >
      {t(`${texts}.${model.step}.action`)}
    </SubmitButton>
  ),
})
