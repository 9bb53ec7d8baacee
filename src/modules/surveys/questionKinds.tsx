import type { ComponentType } from 'react'
import { isoDate } from '../../core/format/dates'
import { formatNumber, parseNumber } from '../../core/format/numbers'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { DateField } from '../../core/ui/fields/DateField'
import type { Field } from '../../core/ui/fields/field'
import { patternRule, type ValidationRule } from '../../core/ui/fields/fieldValidator'
import { FormValidators } from '../../core/ui/fields/formValidators'
import { ListField } from '../../core/ui/fields/ListField'
import { ScaleField } from '../../core/ui/fields/ScaleField'
import { TextField, type TextFieldProps } from '../../core/ui/fields/TextField'
import { useField } from '../../core/ui/fields/useField'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import { ChoicesField } from './ChoicesField'
import styles from './questionKinds.module.css'
import type { SurveyAnswerChoice, SurveyQuestion } from './survey'
import type { SurveyEdition } from './surveyEdition'

export interface ControlProps<T> {
  field: Field<T>
  question: SurveyQuestion
  edition: SurveyEdition
}

/** What editions tell kinds apart by, in their notes and in the keys of their fields. */
export type QuestionKindName =
  | 'nps'
  | 'multichoice'
  | 'list'
  | 'text'
  | 'long_text'
  | 'integer'
  | 'decimal'
  | 'flag'
  | 'date'
  | 'date_time'
  | 'unsupported'

/** One way to answer. */
export interface QuestionKind<T = unknown> {
  name: QuestionKindName
  /** What the field holds before the member has answered. */
  empty: T
  rules?: (question: SurveyQuestion) => readonly ValidationRule[]
  /** What is sent of it. */
  write(value: T): readonly string[]
  Control: ComponentType<ControlProps<T>>
}

/** Its controls and its answers agree on what the field holds; nobody else looks into it. */
const kind = <T,>(one: QuestionKind<T>) => one as unknown as QuestionKind

/** A pattern that only the back end understands is left to it. */
function pattern({ validateRegexp }: SurveyQuestion) {
  if (!validateRegexp) return []
  try {
    new RegExp(validateRegexp)
  } catch {
    return []
  }
  return [patternRule(validateRegexp, () => t('core.validation.survey_question'))]
}

const typed =
  (name: QuestionKindName, label: 'text' | 'number', props: Partial<TextFieldProps>) =>
  ({ field, question: { question }, edition }: ControlProps<string>) => (
    <TextField
      field={field}
      question={question}
      name={edition.fieldName(name)}
      label={t((name === 'text' && edition.textLabel) || `${edition.texts}.${label}_question`)}
      maxLength={2000}
      {...props}
    />
  )

const dated =
  (name: QuestionKindName, withTime: boolean) =>
  ({ field, question: { question }, edition }: ControlProps<Date | null>) => (
    <DateField
      field={field}
      question={question}
      name={edition.fieldName(name)}
      label={t(`${edition.texts}.date_question`)}
      withTime={withTime}
      anyDay={withTime || edition.anyDay}
    />
  )

const two = (number: number) => String(number).padStart(2, '0')
const isoTime = (date: Date) => [date.getHours(), date.getMinutes(), date.getSeconds()].map(two).join(':')

/** 12 → "12.0" */
const asDecimal = (number: number) => String(number).replace(/^-?\d+$/, '$&.0')

/** A choice may lack what its kind of question sends. */
const oneOf = (...values: (string | number | null)[]) => String(values.find((value) => value || value === 0) ?? '')

const score = kind<string>({
  name: 'nps',
  empty: '',
  write: (value) => [value],
  Control: ({ field, question, edition }) => {
    const ends = new Map([
      [0, t(`${edition.texts}.nps.lowest`)],
      [10, t(`${edition.texts}.nps.highest`)],
    ])
    const named = (number: number) => `${formatNumber(number)} (${ends.get(number)})`
    return (
      <div className={styles.score}>
        <ScaleField
          field={field}
          label={question.question ?? ''}
          name="survey_nps_item_tap"
          inRow={edition.scaleInRow}
          cell={(number) => ({
            'data-key': edition.rowKey?.('nps_item_tap_gesture', number),
            // Who hears the numbers comes to what they mean only after the last one.
            'aria-label': ends.has(number) ? named(number) : undefined,
            ...tapsAbout('Survey NPS answer', String(number)),
          })}
        />
        <p>
          {[...ends].map(([number, text]) => (
            <span key={number}>{edition.numberedScale ? named(number) : text}</span>
          ))}
        </p>
      </div>
    )
  },
})

const multipleChoice = kind<readonly SurveyAnswerChoice[] | null>({
  name: 'multichoice',
  empty: null,
  write: (chosen) => chosen!.map(({ id, code, name, answer }) => oneOf(answer, code, name, id)),
  Control: ({ field, ...rest }) => {
    const tap = (choice: SurveyAnswerChoice) => {
      const chosen = field.value ?? []
      const others = chosen.filter((one) => one !== choice)
      const now = others.length < chosen.length ? others : [...chosen, choice]
      field.value = now.length ? now : null
    }
    return <ChoicesField several field={field} isChosen={(one) => !!field.value?.includes(one)} tap={tap} {...rest} />
  },
})

const singleChoice = kind<SurveyAnswerChoice | null>({
  name: 'list',
  empty: null,
  write: (choice) => [oneOf(choice!.code, choice!.answer, choice!.name, choice!.id)],
  Control: ({ field, ...rest }) => {
    const tap = (choice: SurveyAnswerChoice) => {
      field.value = field.value === choice ? null : choice
    }
    return <ChoicesField field={field} isChosen={(one) => field.value === one} tap={tap} {...rest} />
  },
})

const unsupported = kind<null>({
  name: 'unsupported',
  empty: null,
  write: () => [],
  Control: ({ field, edition }) => {
    useField(field)
    return <p className={styles.notice}>{t(`${edition.texts}.unsupported_info`)}</p>
  },
})

const byType: Readonly<Record<string, QuestionKind>> = {
  S: kind<string>({
    name: 'text',
    empty: '',
    rules: pattern,
    write: (text) => [text],
    Control: typed('text', 'text', {}),
  }),
  T: kind<string>({
    name: 'long_text',
    empty: '',
    rules: pattern,
    write: (text) => [text],
    Control: typed('long_text', 'text', { lines: 4, maxLines: 6, maxLength: 4000 }),
  }),
  I: kind<string>({
    name: 'integer',
    empty: '',
    rules: (question) => [...services.get(FormValidators).numberRange().rules, ...pattern(question)],
    write: (digits) => [digits.replace(/^0+(?=\d)/, '')],
    Control: typed('integer', 'number', { kind: 'digits' }),
  }),
  R: kind<string>({
    name: 'decimal',
    empty: '',
    rules: (question) => [...services.get(FormValidators).decimal().rules, ...pattern(question)],
    write: (text) => [asDecimal(parseNumber(text)!)],
    Control: typed('decimal', 'number', { kind: 'decimal' }),
  }),
  B: kind<readonly string[]>({
    name: 'flag',
    empty: [],
    write: (flag) => flag,
    Control: ({ field, question, edition }) => (
      <ListField
        mark="radio"
        field={field}
        label={question.question ?? ''}
        name="question_radiobox"
        view={edition.fieldName('flag')}
        options={[
          { value: '1', label: t(`${edition.texts}.flag.yes`) },
          { value: '0', label: t(`${edition.texts}.flag.no`) },
        ]}
      />
    ),
  }),
  D: kind<Date | null>({
    name: 'date',
    empty: null,
    write: (date) => [isoDate(date!)],
    Control: dated('date', false),
  }),
  C: kind<Date | null>({
    name: 'date_time',
    empty: null,
    write: (date) => [`${isoDate(date!)} ${isoTime(date!)}`],
    Control: dated('date_time', true),
  }),
}

/** Choices come before what the type says of typing; without any there is nothing to choose. */
export function kindOf({ displayMode, type, answerChoices }: SurveyQuestion) {
  if (displayMode === 'NPS') return score
  if (answerChoices?.length) return type === 'M' ? multipleChoice : singleChoice
  return byType[type ?? ''] ?? unsupported
}
