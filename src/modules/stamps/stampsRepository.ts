import type { Client } from '../../core/network/apiClient'
import { listResource } from '../../core/network/resource'
import { DictionariesRepository } from '../../core/reference/dictionaries'
import { type Tracker, withPublicText } from '../../core/reference/progressTrackers'
import { services } from '../../core/services'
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
async function picturesOf(dictionary: string): Promise<readonly Picture[]> {
  const found = await services
    .get(DictionariesRepository)
    .dictionary.fresh(dictionary)
    .catch(() => null)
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

export class StampsRepository {
  readonly #stamps

  constructor(client: Client = 'platform') {
    this.#stamps = listResource(Stamp, () => ({
      client,
      path: '/me/progress-trackers',
      query: { isRecognitionProgress: 'true', isTransactionRuleProgress: 'true' },
      member: true,
      async complete(mine, ask) {
        const all = (await ask({ client: 'platform', path: '/progress-trackers' })) as readonly Tracker[]
        const cards = (withPublicText(mine as readonly Tracker[], all) as readonly StampTracker[]).filter(isStampCard)
        const pictures = await Promise.all(['PUBLIC_STAMPS_IMAGES', 'PUBLIC_STAMPS_ACHIEVED_IMAGES'].map(picturesOf))
        return cards.map((card) => withPictures(card, pictures[0]!, pictures[1]!))
      },
    }))
  }

  watchStamps() {
    return this.#stamps.watch()
  }

  refreshStamps() {
    return this.#stamps.refresh()
  }
}
