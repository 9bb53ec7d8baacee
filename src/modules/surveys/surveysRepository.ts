import { map } from 'rxjs'
import type { Client } from '../../core/network/apiClient'
import { listResource } from '../../core/network/resource'
import { Survey } from './survey'

interface Filled {
  survey?: { code?: string } | null
  fillingDate?: string
}

export class SurveysRepository {
  readonly #surveys

  constructor(client: Client = 'platform') {
    this.#surveys = listResource(Survey, () => ({
      client,
      path: '/me/surveys',
      member: true,
      async complete(surveys, ask) {
        const filled = (await ask({ client, path: '/me/filled-surveys', member: true })) as readonly Filled[]
        const dates = new Map(filled.map(({ survey, fillingDate }) => [survey?.code, fillingDate]))
        return (surveys as readonly { code: string }[]).map((one) => ({ ...one, fillingDate: dates.get(one.code) }))
      },
    }))
  }

  /** Those that wait for the member. One that can be filled again asks by itself, after a visit. */
  watchUnfilled() {
    return this.#surveys.watch().pipe(map((all) => all.filter((one) => !one.fillingDate && one.repeatable === false)))
  }

  refreshSurveys() {
    return this.#surveys.refresh()
  }
}
