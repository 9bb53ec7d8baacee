import { BehaviorSubject } from 'rxjs'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { follow } from './follow'

const seen = new BehaviorSubject(false)
const ask = vi.fn(async () => {})
let decided: boolean
let answered: boolean[]
let end: () => void
const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1000)

beforeEach(() => {
  vi.useFakeTimers()
  ask.mockReset().mockResolvedValue()
  decided = false
  answered = []
  seen.next(false)
  const following = follow({ ask, every: 2000, isDecided: () => decided }, seen).subscribe((one) => answered.push(one))
  end = () => following.unsubscribe()
})
afterEach(() => {
  end()
  vi.useRealTimers()
})

test('it sleeps while nobody looks, and asks at once when somebody does again', async () => {
  seen.next(true)
  await seconds(3)
  expect(ask).toHaveBeenCalledTimes(2)
  seen.next(false)
  await seconds(60)
  expect(ask).toHaveBeenCalledTimes(2)
  seen.next(true)
  await seconds(0)
  expect(ask).toHaveBeenCalledTimes(3)
})

test('a slow answer is waited for, also by who comes back meanwhile', async () => {
  ask.mockImplementation(() => new Promise((resolve) => setTimeout(resolve, 9000)))
  seen.next(true)
  await seconds(5)
  seen.next(false)
  seen.next(true)
  await seconds(5)
  expect(ask).toHaveBeenCalledTimes(1)
  await seconds(1.5)
  expect(ask).toHaveBeenCalledTimes(2)
})

test('one failure is no news; two in a row are, until an answer comes', async () => {
  for (const fails of [true, false, true, true, false])
    ask.mockImplementationOnce(async () => {
      if (fails) throw new Error('No network')
    })
  seen.next(true)
  await seconds(9)
  expect(answered).toEqual([true, true, true, false, true])
})

test('what is decided isn’t asked for, unless it turns out to be open again', async () => {
  decided = true
  seen.next(true)
  await seconds(11)
  expect(ask).not.toHaveBeenCalled()
  decided = false
  await seconds(2)
  expect(ask).toHaveBeenCalledTimes(1)
})
