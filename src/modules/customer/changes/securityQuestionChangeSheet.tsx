import { useEffect } from 'react'
import { skip } from 'rxjs'
import { DatabaseService } from '../../../core/database/database'
import { showQuestion, showSuccessSheet } from '../../../core/dialogs/dialogs'
import { SecurityQuestionPickerField } from '../../../core/reference/pickers/fields'
import { useAnswerNext } from '../../../core/reference/pickers/useAnswerNext'
import {
  SecurityQuestionsRepository,
  VyrSecurityQuestionDatabaseModel,
} from '../../../core/reference/securityQuestions'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import { Field, SecretField } from '../../../core/ui/fields/field'
import { TextField } from '../../../core/ui/fields/TextField'
import { useField } from '../../../core/ui/fields/useField'
import { usePrivacyScreen } from '../../../core/ui/screens/phoneHooks'
import { type ChangeSheetBody, changeSheet } from './changeSheet'

interface Arguments {
  /** An answer is there already. */
  editing: boolean
  questionId?: number
}
type Asked = VyrSecurityQuestionDatabaseModel | null
type Fields = { question: Field<Asked>; answer: Field }

const itemOf = (question: Asked | undefined) => ({ type: 'Security question', value: question?.questionId })
const questions = () => services.get(SecurityQuestionsRepository)
const done = async (change: Promise<unknown>) => {
  await change
  return true
}

function Question({ fields: { question, answer }, args, run }: ChangeSheetBody<Fields, Arguments, Asked>) {
  useField(question)
  usePrivacyScreen()
  // What was typed answers the question before.
  useEffect(() => {
    const changes = question.changes.pipe(skip(1)).subscribe(() => {
      answer.value = ''
    })
    return () => changes.unsubscribe()
  }, [question, answer])
  const place = useAnswerNext<HTMLDivElement>(question, answer)
  const chosen = question.value

  const remove = async ({ questionId }: VyrSecurityQuestionDatabaseModel) => {
    const sure = await showQuestion({
      title: t('customer.security_questions.delete.title'),
      message: t('customer.security_questions.delete.message'),
      confirmLabel: t('customer.security_questions.delete.delete'),
      cancelLabel: t('customer.security_questions.delete.cancel'),
      destructive: true,
    })
    if (sure)
      await run(
        () => done(questions().deleteAnswer(questionId)),
        () => showSuccessSheet(t('customer.security_questions.delete.success'), { source: itemOf(chosen) }),
      )
  }
  return (
    <>
      <SecurityQuestionPickerField
        name="security_question_field"
        label={t('customer.security_questions.change.question')}
        field={question}
        answered={args.editing}
      />
      <div ref={place}>
        <TextField
          name="answer_field"
          label={t('customer.security_questions.change.answer')}
          placeholder={t(`customer.security_questions.change.${chosen?.answered ? 'answer_hint' : 'answer_add_hint'}`)}
          maxLength={200}
          autoCapitalize="none"
          autoComplete="off"
          field={answer}
        />
      </div>
      {chosen?.answered && (
        <Button look="outlined" name="delete_button" onClick={() => remove(chosen)}>
          {t('customer.security_questions.change.delete_question')}
        </Button>
      )}
    </>
  )
}

export const customerSecurityQuestionChangeSheet = changeSheet({
  about: async (_, { questionId }: Arguments): Promise<Asked> =>
    questionId === undefined
      ? null
      : services.get(DatabaseService).getById(VyrSecurityQuestionDatabaseModel, questionId),
  texts: 'customer.security_questions.change',
  doneLabel: 'customer.security_questions.change.save',
  doneName: 'change_button',
  doneView: 'save_button',
  item: (_, { question }) => itemOf(question?.value),
  fields({ validators }, present): Fields {
    return {
      question: new Field<Asked>(present, validators.required()),
      answer: new SecretField('', validators.required()),
    }
  },
  body: Question,
  async send({ question: { value }, answer }) {
    const { questionId } = value!
    // An answer that was lost on its way may have arrived.
    const now = await services.get(DatabaseService).getById(VyrSecurityQuestionDatabaseModel, questionId)
    const change = now?.answered ? questions().changeAnswer : questions().addAnswer
    return done(change.call(questions(), questionId, answer.value))
  },
  done: (present, { question }) =>
    showSuccessSheet(t(`customer.security_questions.change.${present ? 'success' : 'success_add'}`), {
      source: itemOf(question.value),
    }),
})
