import { of, throwError } from 'rxjs'
import { beforeEach, expect, test } from 'vitest'
import { DatabaseService } from '../../core/database/database'
import { ApiNotFoundException } from '../../core/errors'
import { ApiClient, type Call } from '../../core/network/apiClient'
import { DictionariesRepository } from '../../core/reference/dictionaries'
import { services } from '../../core/services'
import { Stamp } from './stamp'
import { StampsRepository } from './stampsRepository'

const coffee = { code: 'STAMPS_COFFEE', name: 'Kaffeepass', currentValue: 7, maxValue: 10, description: 'Alt' }
const wash = { code: 'WASH', recognitionSchemaCode: 'STAMPS' }
const bread = { code: 'BREAD', transactionRuleCode: 'STAMPS_BREAD' }
const litres = { code: 'LITRES', transactionRuleCode: 'stamps_litres' }
let pictures: Record<string, { code: string; imageId: string }[]>
let publicTrackers: object[] | Error
let saved: Stamp[]
let removed: number

beforeEach(() => {
  pictures = {
    PUBLIC_STAMPS_IMAGES: [{ code: 'STAMPS_COFFEE', imageId: 'coffee' }],
    PUBLIC_STAMPS_ACHIEVED_IMAGES: [
      { code: 'STAMPS_COFFEE', imageId: 'cup' },
      { code: 'STAMPS_COFFEE_5', imageId: 'biscuit' },
      { code: 'STAMPS_COFFEE_BIG', imageId: 'pot' },
    ],
  }
  publicTrackers = [{ code: 'STAMPS_COFFEE', description: 'Der elfte geht auf uns.', status: 'A' }]
  saved = []
  removed = 0
  const mine = [coffee, litres, wash, bread]
  const request = async ({ path, query }: Call) => {
    if (path === '/progress-trackers' && publicTrackers instanceof Error) throw publicTrackers
    const all = path === '/progress-trackers' ? (publicTrackers as object[]) : mine
    // The back end finds codes by their beginning.
    return { data: all.filter((one) => (one as Stamp).code.startsWith(String(query?.code ?? ''))) }
  }
  services.lazy(ApiClient, () => ({ request }) as unknown as ApiClient)
  const watch = (code: string) =>
    pictures[code] ? of({ items: pictures[code] }) : throwError(() => new Error('No pictures'))
  services.lazy(DictionariesRepository, () => ({ dictionary: { watch } }) as unknown as DictionariesRepository)
  const keep = (model: unknown, items: Stamp[]) => void (model === Stamp && saved.push(...items))
  const write = async (_: unknown, action: (tx: object) => unknown) =>
    action({ put: keep, merge: keep, remove: () => void removed++ })
  const getByQuery = async () => [new Stamp({ code: 'STAMPS_COFFEE', description: 'Von gestern' })]
  services.lazy(DatabaseService, () => ({ write, getByQuery }) as unknown as DatabaseService)
})

test('of all trackers the list has the stamp cards, with the programme’s words and pictures', async () => {
  await new StampsRepository().refreshStamps()
  expect(saved.map(({ code }) => code)).toEqual(['STAMPS_COFFEE', 'WASH', 'BREAD'])
  expect(saved[0]).toMatchObject({
    description: 'Der elfte geht auf uns.',
    imageId: 'coffee',
    achievedImageId: 'cup',
    images: [{ value: 5, achievedImageId: 'biscuit' }],
  })
})

test('without its pictures a card is still a card', async () => {
  pictures = {}
  await new StampsRepository().refreshStamps()
  expect(saved[0]).toMatchObject({ name: 'Kaffeepass', imageId: null, achievedImageId: null, images: null })
})

test('where the programme’s words can’t be had, a card keeps those that the phone knows', async () => {
  publicTrackers = new Error('No answer')
  await new StampsRepository().refreshStamps()
  expect(saved.map(({ description }) => description)).toEqual(['Von gestern', null, null])
})

test('a link shows any tracker as a card, also one of which the programme says nothing', async () => {
  publicTrackers = new ApiNotFoundException('NOT_FOUND', null)
  await new StampsRepository().refreshStamp('LITRES')
  expect(saved).toMatchObject([{ code: 'LITRES', description: null, detailsLoaded: true }])
  await new StampsRepository().refreshStamp('STAMPS')
  expect([saved.length, removed]).toEqual([1, 1])
})
