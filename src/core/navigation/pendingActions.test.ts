import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { PreferencesService } from '../device/storage'
import { services } from '../services'
import { DeepLinkReceiver } from './deepLinkReceiver'
import { notePending, PendingActionsService } from './pendingActions'
import { route } from './route'

const key = 'RunningRefueling'
const pump = { type: 'PREPAYMENT' }
const target = { opens: route('pump'), args: {} }
const openTarget = vi.fn(async () => true)
let notes: Map<string, unknown>

beforeEach(() => {
  vi.useFakeTimers()
  vi.clearAllMocks()
  notes = new Map()
  services.lazy<unknown>(PreferencesService, () => ({
    get: async (key: string) => notes.get(key) ?? null,
    set: async (key: string, value: unknown) => void (value ? notes.set(key, value) : notes.delete(key)),
  }))
  services.lazy<unknown>(DeepLinkReceiver, () => ({ openTarget }))
})
afterEach(() => void vi.useRealTimers())

const wait = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000)

test.each([
  ['leads there once its outcome is known', 0, 1],
  ['leaves alone what he has begun since, though it is the same', 2, 0],
  ['leaves alone what he begins while it asks', 4, 0],
])('a start that finds something under way %s', async (_, beginsAgainAfter, opened) => {
  await notePending(key, pump)
  const answers = ['not yet', target] as const
  let asked = 0
  const resume = async () => {
    if (asked) await new Promise((resolve) => setTimeout(resolve, 2000))
    return answers[asked++] ?? null
  }
  await new PendingActionsService([{ key, resume }]).restore()
  if (beginsAgainAfter) setTimeout(() => notePending(key, pump), beginsAgainAfter * 1000)
  await wait(70)
  expect(openTarget).toHaveBeenCalledTimes(opened)
  expect(notes.size).toBe(1 - opened)
})
