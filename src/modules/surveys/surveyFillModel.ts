import { combineLatest } from 'rxjs'
import { DatabaseService } from '../../core/database/database'
import { stringHash } from '../../core/database/model'
import { logger } from '../../core/device/logger'
import { showQuestion, showSuccessSheet } from '../../core/dialogs/dialogs'
import { NoDataError, ToldException } from '../../core/errors'
import { formatDate } from '../../core/format/dates'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Form } from '../../core/ui/fields/form'
import type { Close } from '../../core/ui/screens/sheet'
import { StepsScreenModel } from '../../core/ui/screens/stepsScreenModel'
import { BegunSurvey } from './begunSurvey'
import { QuestionFormModel } from './questionFormModel'
import type { Survey } from './survey'
import { SurveyAnswersState } from './surveyAnswersState'
import type { FillEdition } from './surveyFillScreen'
import { SurveysRepository } from './surveysRepository'

const log = logger('SurveyFillModel')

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
    const { surveyCode } = this.#args
    const begun = services.get(DatabaseService).getById(BegunSurvey, stringHash(surveyCode))
    this.watch(combineLatest([services.get(SurveysRepository).watchSurvey(surveyCode), begun]), ([survey, begun]) => {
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
        if (begun && this.answers.restore(begun.answers)) this.show(begun.step)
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
    if (!sure) return
    this.#keep(false)
    this.#close()
  }

  /** Out of sight, the phone may end the app. */
  override onPausedShown() {
    this.#keep()
  }

  /** What is asked after each visit is answered anew each time. */
  #keep(wanted = true) {
    const { survey, answers, step } = this
    if (!survey || !answers?.isBegun || survey.repeatable) return
    const begun = new BegunSurvey({ code: survey.code, step, answers: answers.toText() })
    services
      .get(DatabaseService)
      .write([BegunSurvey], (tx) =>
        wanted ? tx.put(BegunSurvey, [begun]) : tx.remove(BegunSurvey, [stringHash(survey.code)]),
      )
      .catch((error) => log.warning(`The answers aren't kept: ${error}`))
  }

  protected override show(step: string) {
    this.moved = true
    this.form = new Form(() => this.#next())
    super.show(step)
    this.#keep()
  }

  async #next() {
    if (!this.isLast) return this.forward()
    const answers = this.answers!
    this.#keep()
    let arrived: 'these' | 'earlier' = 'these'
    const sent = await this.act(async () => {
      answers.context = await this.#edition.context(this.#args)
      arrived = await this.#edition.submit(answers)
    })
    if (sent) this.#keep(false)
    if (!sent || this.isDisposed) return
    this.#close()
    const texts = `${this.#edition.texts}.success` as const
    const message = arrived === 'these' ? (`${texts}.message` as const) : 'surveys.fill.earlier_answers'
    showSuccessSheet(t(message), { title: t(`${texts}.title`), actionLabel: t(`${texts}.action`) })
  }
}
