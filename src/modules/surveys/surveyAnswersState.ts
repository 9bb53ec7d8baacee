import { stringHash } from '../../core/database/model'
import type { QuestionFormModel } from './questionFormModel'
import type { Survey } from './survey'

interface SurveyAnswer {
  questionId: number | null
  answerValue: string
}

/** One filling of a survey. */
export class SurveyAnswersState {
  readonly survey: Survey
  readonly questions: readonly QuestionFormModel[]
  /** What is sent beside the answers, such as the offer that asked for them. */
  context: object = {}

  constructor(survey: Survey, questions: readonly QuestionFormModel[]) {
    this.survey = survey
    this.questions = questions
  }

  get isBegun() {
    return this.questions.some(({ isTouched }) => isTouched)
  }

  /** To go on with at another time. */
  toText() {
    return JSON.stringify({ asked: this.#asked, answers: this.questions.map(({ plain }) => plain) })
  }

  /** Whether `text` belongs to the same questions: then they are answered as it says. */
  restore(text: string) {
    const { asked, answers } = JSON.parse(text)
    if (asked !== this.#asked) return false
    for (const [at, question] of this.questions.entries()) question.plain = answers[at]
    return true
  }

  get #asked() {
    return stringHash(JSON.stringify(this.survey.questions))
  }

  toJson() {
    const answers: SurveyAnswer[] = this.questions.flatMap(({ question: { questionId }, answers }) =>
      answers.map((answerValue) => ({ questionId, answerValue })),
    )
    return { code: this.survey.code, ...this.context, answers }
  }
}
