import { use, useReducer } from 'react'
import { merge, skip } from 'rxjs'
import { SecurityQuestionPickerField } from '../../core/reference/pickers/fields'
import { useAnswerNext } from '../../core/reference/pickers/useAnswerNext'
import type { VyrSecurityQuestionDatabaseModel } from '../../core/reference/securityQuestions'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { Field, SecretField } from '../../core/ui/fields/field'
import { FieldValidator } from '../../core/ui/fields/fieldValidator'
import { Form, FormContext } from '../../core/ui/fields/form'
import { Message } from '../../core/ui/fields/Message'
import { SubmitButton } from '../../core/ui/fields/SubmitButton'
import { TextField } from '../../core/ui/fields/TextField'
import { useField } from '../../core/ui/fields/useField'
import { IconButton } from '../../core/ui/IconButton'
import { usePrivacyScreen } from '../../core/ui/screens/phoneHooks'
import { useChanges } from '../../core/ui/useChanges'
import { FormPage } from '../authorization/FormPage'
import type { RegistrationFormData, SecurityAnswer } from './registrationFormData'
import type { OpenPage } from './registrationPage'
import styles from './securityQuestionsPage.module.css'

class Entry {
  readonly key = crypto.randomUUID()
  readonly question: Field<VyrSecurityQuestionDatabaseModel | null>
  readonly answer: Field

  constructor(isRequired: () => boolean, kept: SecurityAnswer = { question: null, answer: '' }) {
    // A question and its answer belong together: one alone is as good as none.
    const optional = () => !isRequired() && this.question.value === null && this.answer.value === ''
    this.question = new Field(kept.question, new FieldValidator([], { optional }))
    this.answer = new SecretField(kept.answer, new FieldValidator([], { optional }))
  }
}

interface EntryProps {
  entry: Entry
  at: number
  isRequired: boolean
  others: readonly Entry[]
  onRemove?: () => void
}

function SecurityQuestionEntryView({ entry, at, isRequired, others, onRemove }: EntryProps) {
  const labelled = (field: string) => (isRequired ? t('core.common.required_field', { field }) : field)
  // What is chosen here is offered in no other.
  useField(entry.question)
  usePrivacyScreen()
  const fields = useAnswerNext<HTMLFieldSetElement>(entry.question, entry.answer)
  return (
    <fieldset ref={fields} className={styles.entry}>
      <legend>{t('registration.security_question.question_title', { index: at + 1 })}</legend>
      {onRemove && (
        <IconButton
          icon="core/delete_icon"
          name="register_security_question_remove_button"
          label={t('core.common.delete')}
          onClick={onRemove}
        />
      )}
      <SecurityQuestionPickerField
        name="question_field"
        label={labelled(t('registration.security_question.question'))}
        excludedIds={others.flatMap(({ question }) => question.value?.questionId ?? [])}
        field={entry.question}
      />
      <TextField
        name="answer_field"
        label={labelled(t('registration.security_question.answer'))}
        autoComplete="off"
        maxLength={400}
        field={entry.answer}
      />
    </fieldset>
  )
}

/** The questions that the newcomer answers, kept as he goes. */
class Entries {
  list: readonly Entry[]
  readonly available: number
  readonly required: number
  readonly #formData: RegistrationFormData

  constructor(formData: RegistrationFormData) {
    this.#formData = formData
    const { available, required } = formData.securityQuestions ?? { available: 1, required: 0 }
    this.available = available
    this.required = required
    const { securityQuestions: kept = [] } = formData.values
    this.list = Array.from({ length: Math.max(kept.length, required, 1) }, (_, at) => this.#make(kept[at]))
  }

  get isIncomplete() {
    return this.list.filter(({ question, answer }) => question.value && answer.value).length < this.required
  }

  add() {
    this.list = [...this.list, this.#make()]
  }

  remove(entry: Entry) {
    this.list = this.list.filter((other) => other !== entry)
    this.#keep()
  }

  #make(kept?: SecurityAnswer) {
    // One that goes gives its place to the next.
    const entry: Entry = new Entry(() => this.list.indexOf(entry) < this.required, kept)
    merge(entry.question.changes, entry.answer.changes)
      .pipe(skip(2))
      .subscribe(() => this.#keep())
    return entry
  }

  #keep() {
    this.#formData.values.securityQuestions = this.list.map(({ question, answer }) => ({
      question: question.value,
      answer: answer.value,
    }))
  }
}

function EntriesView({ entries }: { entries: Entries }) {
  const [, show] = useReducer((version: number) => version + 1, 0)
  const { list, available, required } = entries
  const form = use(FormContext)!
  useChanges(form)
  const remove = (entry: Entry) => () => {
    entries.remove(entry)
    show()
  }
  return (
    <>
      {list.map((entry, at) => (
        <SecurityQuestionEntryView
          key={entry.key}
          entry={entry}
          at={at}
          isRequired={at < required}
          others={list.filter((other) => other !== entry)}
          onRemove={at > 0 && list.length > required ? remove(entry) : undefined}
        />
      ))}
      {form.refusals() > 0 && entries.isIncomplete && (
        <div>
          <Message>{t('core.validation.security_questions', { min: required })}</Message>
        </div>
      )}
      {list.length < available && (
        <Button
          name="register_security_question_add_button"
          look="outlined"
          icon="core/add_icon"
          onClick={() => {
            entries.add()
            show()
          }}
        >
          {t('registration.security_question.add')}
        </Button>
      )}
    </>
  )
}

/** Questions that only the newcomer can answer, for the day on which he has forgotten his password. */
export const securityQuestionsPage: OpenPage = ({ formData, next }) => {
  const form = new Form(next)
  const entries = new Entries(formData)
  return {
    body: (
      <FormPage form={form} headline={t('registration.security_question.title')}>
        <p>
          {entries.required > 0
            ? t('registration.security_question.message_required', { number: entries.required })
            : t('registration.security_question.message')}
        </p>
        <EntriesView entries={entries} />
        <p>{t('core.common.required_info')}</p>
      </FormPage>
    ),
    panel: (
      <SubmitButton name="register_security_question_next_button" view="next_button" form={form}>
        {t('registration.next')}
      </SubmitButton>
    ),
  }
}
