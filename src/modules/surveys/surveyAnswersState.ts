import type { QuestionFormModel } from './questionFormModel'
import type { Survey } from './survey'

interface SurveyAnswer {
  questionId: number | null
  answerValue: string
}

/** One filling of a survey. It lasts as long as its page. */
export class SurveyAnswersState {
  readonly survey: Survey
  readonly questions: readonly QuestionFormModel[]
  /** What is sent beside the answers, such as the offer that asked for them. */
  context: object = {}
  /** They were sent, but perhaps in vain. */
  triedBefore = false

  constructor(survey: Survey, questions: readonly QuestionFormModel[]) {
    this.survey = survey
    this.questions = questions
  }

  get isBegun() {
    return this.questions.some(({ isTouched }) => isTouched)
  }

  toJson() {
    const answers: SurveyAnswer[] = this.questions.flatMap(({ question: { questionId }, answers }) =>
      answers.map((answerValue) => ({ questionId, answerValue })),
    )
    return { code: this.survey.code, ...this.context, answers }
  }
}
