import { showQuestion, showSuccessSheet } from '../../core/dialogs/dialogs'
import { formatDate } from '../../core/format/dates'
import { NoDataError, ToldException } from '../../core/network/errors'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Form } from '../../core/ui/fields/form'
import type { Close } from '../../core/ui/screens/sheet'
import { StepsScreenModel } from '../../core/ui/screens/stepsScreenModel'
import { QuestionFormModel } from './questionFormModel'
import type { Survey } from './survey'
import { SurveyAnswersState } from './surveyAnswersState'
import type { FillEdition } from './surveyFillScreen'
import { SurveysRepository } from './surveysRepository'

/** Asks the questions of a survey one by one, and sends the answers. */
export class SurveyFillModel<
  A extends { surveyCode: string } = { surveyCode: string },
> extends StepsScreenModel<string> {
  survey: Survey | null = null
  answers: SurveyAnswersState | null = null
  /** The member has gone from one question to another. */
  moved = false
  /** Of the question that he is at. */
  form = new Form(() => this.#next())
  readonly #edition: FillEdition<A>
  readonly #args: A
  readonly #close: Close<void>

  constructor(edition: FillEdition<A>, args: A, close: Close<void>) {
    super([])
    this.#edition = edition
    this.#args = args
    this.#close = close
  }

  override get analyticsItem() {
    return { type: this.#edition.type, value: this.#args.surveyCode }
  }

  get question() {
    return this.answers!.questions[this.number - 1]!
  }

  get number() {
    return Number(this.step)
  }

  override load() {
    this.watch(services.get(SurveysRepository).watchSurvey(this.#args.surveyCode), (survey) => {
      // What the member has begun stays as it is, whatever comes from the back end meanwhile.
      if (this.moved || this.actionInProgress || this.answers?.isBegun) return
      this.survey = survey
      this.answers = null
      const questions = survey?.questions ?? []
      if (!survey || !questions.length) this.error = new NoDataError(`No questions in survey ${this.#args.surveyCode}`)
      else if (survey.fillingDate && this.#edition.alreadyFilled)
        this.error = new ToldException(t(this.#edition.alreadyFilled, { date: formatDate(survey.fillingDate) }))
      else {
        this.error = null
        this.answers = new SurveyAnswersState(
          survey,
          questions.map((question) => new QuestionFormModel(question)),
        )
        this.steps = questions.map((_, at) => String(at + 1))
      }
    })
  }

  /** With poor reception sending takes long: nobody has to wait for that with his card in the app. */
  override mayLeave() {
    return this.actionInProgress || super.mayLeave()
  }

  async cancel() {
    const texts = `${this.#edition.texts}.cancel_question` as const
    const sure = await showQuestion({
      title: t(`${texts}.title`),
      message: t(`${texts}.message`),
      confirmLabel: t(`${texts}.confirm`),
      cancelLabel: t(`${texts}.cancel`),
      destructive: true,
    })
    if (sure) this.#close()
  }

  protected override show(step: string) {
    this.moved = true
    this.form = new Form(() => this.#next())
    super.show(step)
  }

  async #next() {
    if (!this.isLast) return this.forward()
    const answers = this.answers!
    const sent = await this.act(async () => {
      answers.context = await this.#edition.context(this.#args)
      await this.#edition.submit(answers)
    })
    if (!sent || this.isDisposed) return
    this.#close()
    const texts = `${this.#edition.texts}.success` as const
    showSuccessSheet(t(`${texts}.message`), { title: t(`${texts}.title`), actionLabel: t(`${texts}.action`) })
  }
}
