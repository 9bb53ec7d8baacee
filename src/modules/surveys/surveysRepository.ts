import { map } from 'rxjs'
import { NothingSpentException, spend } from '../../core/changes/spend'
import { stringHash } from '../../core/database/model'
import { type DatabaseQuery, evaluate } from '../../core/database/query'
import { logger } from '../../core/device/logger'
import { UnclearOutcomeException } from '../../core/errors'
import { ApiClient, type Client } from '../../core/network/apiClient'
import { MembersBackEnd } from '../../core/network/endpoints'
import { path } from '../../core/network/path'
import { itemResource, listResource } from '../../core/network/resource'
import { services } from '../../core/services'
import { waitBriefly } from '../../core/waitBriefly'
import { Offer } from '../offers/offer'
import { OffersRepository } from '../offers/offersRepository'
import { PointsBalance } from '../points/balance'
import { PointsRepository } from '../points/pointsRepository'
import { Survey } from './survey'
import type { SurveyAnswersState } from './surveyAnswersState'

interface Filled {
  survey?: { code?: string } | null
  fillingDate?: string | null
}

const logged = (error: unknown) => logger('SurveysRepository').warning(`Offers not refreshed: ${error}`)

const byName: DatabaseQuery = {
  sort: [
    ['name', 'asc'],
    ['code', 'asc'],
  ],
}

/** Of several fillings the newest counts. */
function fillingDates(filled: unknown) {
  const dates = new Map<string, string>()
  for (const { survey, fillingDate } of filled as readonly Filled[]) {
    const before = survey?.code && dates.get(survey.code)
    if (survey?.code && fillingDate && (!before || Date.parse(before) < Date.parse(fillingDate)))
      dates.set(survey.code, fillingDate)
  }
  return dates
}

export class SurveysRepository {
  static readonly standard = () => new SurveysRepository(services.get(MembersBackEnd).client)

  readonly #surveys
  readonly #survey
  readonly #filled

  constructor(client: Client = 'platform') {
    this.#filled = { client, path: '/me/filled-surveys', member: true } as const
    const withDates = (surveys: readonly { code: string }[], filled: unknown) => {
      const dates = fillingDates(filled)
      return surveys.map((survey) => ({ ...survey, fillingDate: dates.get(survey.code) }))
    }
    this.#surveys = listResource(Survey, () => ({
      client,
      path: '/me/surveys',
      member: true,
      beside: [this.#filled],
      complete: async (surveys: readonly { code: string }[], ask) => withDates(surveys, await ask(this.#filled)),
    }))
    this.#survey = itemResource(
      Survey,
      (code: string) => ({
        client,
        path: path`/me/surveys/${code}`,
        member: true,
        beside: [this.#filled],
        complete: async (survey: { code: string }, ask) => withDates([survey], await ask(this.#filled))[0],
      }),
      ({ detailsLoaded }) => detailsLoaded,
    )
  }

  /** Those that wait for the member, by their names. One that can be filled again asks by itself, after a visit. */
  watchUnfilled(query: DatabaseQuery = byName) {
    const where = ({ fillingDate, repeatable }: Survey) => !fillingDate && repeatable === false
    return this.#surveys.watch().pipe(map((all) => evaluate(Survey, all, { ...query, where })))
  }

  /** Those that can be filled again and again. */
  watchRepeatable() {
    return this.#surveys.watch().pipe(map((all) => all.filter(({ repeatable }) => repeatable)))
  }

  /** One survey with its questions; null if there is none of this code. */
  watchSurvey(code: string) {
    return this.#survey.watch(code)
  }

  refreshSurveys() {
    return this.#surveys.refresh()
  }

  /**
   * Sends what the member has answered, once. When the connection breaks he keeps his answers, and may try again. Tells
   * whether these arrived, or what he had sent before he changed them.
   */
  async submitSurvey(filling: SurveyAnswersState): Promise<'these' | 'earlier'> {
    const { code, fillingDate, repeatable } = filling.survey
    const request = (call: object = {}) => services.get(ApiClient).request({ ...this.#filled, ...call })
    const answers = stringHash(JSON.stringify(filling.toJson().answers))
    const lastFilling = async () => Date.parse(fillingDates((await request()).data).get(code) ?? '') || 0
    let isSent = false
    let earlier = 0
    try {
      return await spend<'these' | 'earlier', { date: number; answers: number }>({
        name: `survey ${code}`,
        async send() {
          isSent = true
          await request({ method: 'POST', body: filling.toJson() })
          return 'these'
        },
        // He may have filled it on another phone meanwhile.
        before: async () => ({ date: (await waitBriefly(lastFilling())) ?? fillingDate?.getTime() ?? 0, answers }),
        async look(first) {
          const date = await lastFilling()
          if (date === first.date || date === earlier) return null
          if (isSent || answers === first.answers) return 'these'
          if (!repeatable) return 'earlier'
          // The newest counts.
          earlier = date
          throw new NothingSpentException()
        },
        changes: [Survey, PointsBalance, Offer],
        reread: (sent) => this.#rereadAfter(code, sent && { fillingDate: new Date() }),
        unclear: '',
      })
    } catch (error) {
      throw error instanceof UnclearOutcomeException ? error.cause : error
    }
  }

  /** A filled survey may have brought points, and an offer may have asked for it. */
  async #rereadAfter(code: string, known?: Partial<Survey>) {
    services.get(PointsRepository).rereadBalance()
    services.get(OffersRepository).refreshOffers().catch(logged)
    await this.#survey.reread(code, known)
    await this.#surveys.reread()
  }
}
