import { map } from 'rxjs'
import { evaluate } from '../../core/database/query'
import type { Client } from '../../core/network/apiClient'
import { MembersBackEnd } from '../../core/network/endpoints'
import { type Ask, ifFound, itemResource, listResource } from '../../core/network/resource'
import { DictionariesRepository } from '../../core/reference/dictionaries'
import { type Tracker, withPublicText } from '../../core/reference/progressTrackers'
import { services } from '../../core/services'
import { waitBriefly } from '../../core/waitBriefly'
import { Stamp } from './stamp'

interface StampTracker extends Tracker {
  recognitionSchemaCode?: string
  transactionRuleCode?: string
  images?: unknown
}
type Picture = { code: string; imageId: string | null }

const isStampCard = ({ code, recognitionSchemaCode, transactionRuleCode }: StampTracker) =>
  code.startsWith('STAMPS_') || recognitionSchemaCode === 'STAMPS' || !!transactionRuleCode?.startsWith('STAMPS_')

/** The programme's pictures; a card without them is still a card. */
async function picturesOf(dictionary: string, ask: Ask): Promise<readonly Picture[]> {
  const found = await waitBriefly(ask(services.get(DictionariesRepository).dictionary.watch(dictionary)))
  return found?.items ?? []
}

/** Of "COFFEE", "COFFEE_5" is the picture of the fifth stamp. */
export function withPictures(tracker: StampTracker, cards: readonly Picture[], stamps: readonly Picture[]) {
  const start = `${tracker.code}_`
  const images = stamps
    .filter(({ code }) => code.startsWith(start))
    .map(({ code, imageId }) => ({
      value: Number(code.slice(start.length).trim() || Number.NaN),
      achievedImageId: imageId,
    }))
    .filter(({ value }) => Number.isFinite(value))
  const imageIn = (pictures: readonly Picture[]) => pictures.find(({ code }) => code === tracker.code)?.imageId ?? null
  return {
    ...tracker,
    imageId: imageIn(cards),
    achievedImageId: imageIn(stamps),
    ...(images.length && { images }),
  }
}

/** The cards with the programme's words and pictures for them. */
async function complete(mine: readonly StampTracker[], words: Promise<unknown>, ask: Ask) {
  const [all, ...pictures] = await Promise.all([
    withPublicText(mine, words, Stamp),
    picturesOf('PUBLIC_STAMPS_IMAGES', ask),
    picturesOf('PUBLIC_STAMPS_ACHIEVED_IMAGES', ask),
  ])
  return all.map((card) => withPictures(card, ...pictures))
}

export class StampsRepository {
  static readonly standard = () => new StampsRepository(services.get(MembersBackEnd).client)

  readonly #stamps
  readonly #stamp

  constructor(client: Client = 'platform') {
    const query = { isRecognitionProgress: 'true', isTransactionRuleProgress: 'true' }
    const source = { client, path: '/me/progress-trackers', query, member: true } as const
    const all = { client: 'platform', path: '/progress-trackers' } as const
    this.#stamps = listResource(Stamp, () => ({
      ...source,
      beside: [all],
      complete: (mine: readonly StampTracker[], ask) => complete(mine.filter(isStampCard), ask(all), ask),
    }))
    // A link may name any tracker: whatever it is, it shows as a card.
    this.#stamp = itemResource(Stamp, (code: string) => ({
      ...source,
      query: { ...query, code },
      async complete(found: readonly StampTracker[], ask) {
        const mine = found.filter((one) => one.code === code).slice(0, 1)
        if (!mine.length) return null
        const words = ifFound(ask({ ...all, query: { code } })).then((known) => known ?? [])
        const [card] = await complete(mine, words, ask)
        return card
      },
    }))
  }

  /** By their names. */
  watchStamps() {
    return this.#stamps.watch().pipe(map((all) => evaluate(Stamp, all, { sort: [['name', 'asc']] })))
  }

  watchStamp(code: string) {
    return this.#stamp.watch(code)
  }

  refreshStamps() {
    return this.#stamps.refresh()
  }

  refreshStamp(code: string) {
    return this.#stamp.refresh(code)
  }
}
