import { DatabaseService } from '../database/database'
import { double, list, optional, text } from '../database/fields'
import { defineModel, type ModelClass } from '../database/model'
import type { Client } from '../network/apiClient'
import { itemResource, listResource } from '../network/resource'
import { services } from '../services'
import { waitBriefly } from '../waitBriefly'

class VyrProgressTrackerTickDatabaseModel extends defineModel('VyrProgressTrackerTickDatabaseModel', () => ({
  value: optional(double()),
  text: optional(text()),
})) {}

/** How far the member has come towards a goal. */
export class VyrProgressTrackerDatabaseModel extends defineModel(
  'VyrProgressTrackerDatabaseModel',
  () => ({
    code: text({ required: true }),
    name: optional(text()),
    description: optional(text()),
    status: optional(text()),
    recognitionSchemaCode: optional(text()),
    transactionRuleCode: optional(text()),
    currentValue: optional(double()),
    currentValueText: optional(text()),
    currentValue2: optional(double()),
    currentValueText2: optional(text()),
    maxValue: optional(double()),
    startValueText: optional(text()),
    endValueText: optional(text()),
    interval: optional(double()),
    ticks: optional(list(VyrProgressTrackerTickDatabaseModel)),
  }),
  { id: 'code', boundTo: 'member' },
) {}

export interface Tracker {
  code: string
  description?: string | null
  status?: string | null
}

/** The member's trackers with the words that the programme has for them, or had when they were stored as `model`. */
export async function withPublicText<T extends Tracker>(
  mine: readonly T[],
  asked: Promise<unknown>,
  model: ModelClass<Tracker>,
) {
  const all = (await waitBriefly(asked)) ?? (await services.get(DatabaseService).getByQuery(model))
  return mine.map((tracker) => {
    const { description = null, status = null } =
      (all as readonly Tracker[]).find(({ code }) => code === tracker.code) ?? {}
    return { ...tracker, description, status }
  })
}

export class ProgressTrackersRepository {
  readonly trackers
  /** The one of a code. */
  readonly tracker

  /** `client`: the back end that knows the members. */
  constructor(client: Client = 'platform') {
    const source = { client, path: '/me/progress-trackers', member: true } as const
    const all = { client, path: '/progress-trackers' } as const
    this.trackers = listResource(VyrProgressTrackerDatabaseModel, () => ({
      ...source,
      beside: [all],
      complete(mine: readonly Tracker[], ask) {
        return mine.length ? withPublicText(mine, ask(all), VyrProgressTrackerDatabaseModel) : mine
      },
    }))
    this.tracker = itemResource(VyrProgressTrackerDatabaseModel, (code: string) => ({
      ...source,
      query: { code },
      complete: (found: readonly Tracker[]) => found.find((one) => one.code === code) ?? null,
    }))
  }
}
