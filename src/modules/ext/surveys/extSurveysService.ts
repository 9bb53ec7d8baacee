import { firstValueFrom } from 'rxjs'
import { logger } from '../../../core/device/logger'
import { PreferencesService } from '../../../core/device/storage'
import { NavigationService } from '../../../core/navigation/navigationService'
import { ParametersService } from '../../../core/reference/parametersService'
import { services } from '../../../core/services'
import { extSatisfactionSurvey } from '../../surveys/routes'
import type { SurveyAnswersState } from '../../surveys/surveyAnswersState'
import { SurveysRepository } from '../../surveys/surveysRepository'

const log = logger('ExtSurveysService')

/** When the member answered, or wanted to be asked later, and for how many days he is left in peace after that. */
const pauses = [
  ['SatisfactionSurveyFilledDate', 'SATISFACTION_SURVEY_FILLED_COOL_OF_DAYS'],
  ['SatisfactionSurveyOmittedDate', 'SATISFACTION_SURVEY_OMITTED_COOL_OF_DAYS'],
] as const

const dayLength = 24 * 60 * 60 * 1000

/**
 * Asks members how their visit was, but not too often. Whoever sees a visit end makes one call, once for each visit, and
 * waits for nothing. Only the brand's edition does.
 */
export class ExtSurveysService {
  static readonly standard = () => new ExtSurveysService()

  /**
   * Opens the question over the page that the member is on now, unless he has left it meanwhile. He has `reading`
   * milliseconds for what the page says. Never fails.
   */
  async suggestSatisfactionSurvey(locationCode?: string, reading = 0) {
    const navigation = services.get(NavigationService)
    const page = navigation.layers().at(-1)
    if (reading) await new Promise((resolve) => setTimeout(resolve, reading))
    if (!(await this.shouldSuggestSatisfactionSurvey())) return
    try {
      const [survey] = await firstValueFrom(services.get(SurveysRepository).watchRepeatable())
      // Nobody has asked for it: while it is on its way, nothing covers what he reads.
      const [question] = await navigation.prepare(extSatisfactionSurvey)
      if (survey && question && navigation.layers().at(-1) === page)
        await navigation.showSheet(extSatisfactionSurvey, { surveyCode: survey.code, locationCode })
    } catch (error) {
      log.warning(`No satisfaction survey: ${error}`)
    }
  }

  async shouldSuggestSatisfactionSurvey() {
    try {
      const due = await Promise.all(
        pauses.map(async ([date, pause]) => {
          const last = await services.get(PreferencesService).get(date)
          if (last === null) return null
          const days = Math.trunc((Date.now() - last) / dayLength)
          return days >= (await services.get(ParametersService).get(pause))
        }),
      )
      return due.includes(true) || due.every((one) => one === null)
    } catch (error) {
      log.severe('Satisfaction survey suggestion check error', error)
      return false
    }
  }

  async submitSatisfactionSurvey(answers: SurveyAnswersState) {
    const arrived = await services.get(SurveysRepository).submitSurvey(answers)
    await this.#saveDate('SatisfactionSurveyFilledDate', 'Satisfaction survey filled date save error')
    return arrived
  }

  /** The member wants to be asked later. */
  saveSatisfactionOmittedDate() {
    return this.#saveDate('SatisfactionSurveyOmittedDate', 'Satisfaction survey omitted date save error')
  }

  async #saveDate(key: (typeof pauses)[number][0], failure: string) {
    try {
      await services.get(PreferencesService).set(key, Date.now())
    } catch (error) {
      log.severe(failure, error)
    }
  }
}
