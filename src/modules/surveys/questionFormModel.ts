import { Field } from '../../core/ui/fields/field'
import { FieldValidator, text } from '../../core/ui/fields/fieldValidator'
import { kindOf, type QuestionKind } from './questionKinds'
import type { SurveyQuestion } from './survey'

/** A question of a survey that is being filled, and what the member answers. */
export class QuestionFormModel {
  readonly question: SurveyQuestion
  readonly kind: QuestionKind
  /** It needs an answer. Whether one that can't be read or answered may go without is for the back end to say. */
  readonly required: boolean
  readonly field: Field<unknown>

  constructor(question: SurveyQuestion) {
    this.question = question
    this.kind = kindOf(question)
    this.required = !!question.required && !!question.question && this.kind.name !== 'unsupported'
    const rules = this.kind.rules?.(question) ?? []
    this.field = new Field(this.kind.empty, new FieldValidator(rules, { optional: !this.required }))
  }

  get isTouched() {
    return text(this.field.value) !== ''
  }

  /** What the field holds, as plain data: of a choice, its place. */
  get plain() {
    const choices: readonly unknown[] = this.question.answerChoices ?? []
    const write = (value: unknown): unknown => {
      if (Array.isArray(value)) return value.map(write)
      if (value instanceof Date) return { time: value.getTime() }
      const choice = choices.indexOf(value)
      return choice < 0 ? value : { choice }
    }
    return write(this.field.value)
  }

  set plain(plain: unknown) {
    const read = (value: unknown): unknown => {
      if (Array.isArray(value)) return value.map(read)
      const { time, choice } = (value ?? {}) as { time?: number; choice?: number }
      if (time !== undefined) return new Date(time)
      return choice === undefined ? value : this.question.answerChoices![choice]
    }
    this.field.value = read(plain)
  }

  /** As the back end reads them: none, one, or one for each choice. */
  get answers() {
    return this.isTouched && this.field.problem === null ? this.kind.write(this.field.value) : []
  }
}
