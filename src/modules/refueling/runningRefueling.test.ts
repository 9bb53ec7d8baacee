import { BehaviorSubject } from 'rxjs'
import { expect, test, vi } from 'vitest'
import { lockOf } from '../../core/changes/spendingNotes'
import { PreferencesService } from '../../core/device/storage'
import { DeepLinkReceiver } from '../../core/navigation/deepLinkReceiver'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { RefuelingRepository } from './refuelingRepository'
import { atPump, followUnanswered } from './runningRefueling'

test('what has come of a release shows on home, not over the page or the card that the member has opened meanwhile', async () => {
  vi.useFakeTimers()
  const notes: Record<string, unknown> = {
    UnansweredSpending: [{ lock: lockOf(atPump), sent: Date.now(), before: [] }],
    RunningRefueling: { pump: { locationCode: 'ST-7', pumpNumber: 3 } },
  }
  services.lazy<unknown>(PreferencesService, () => ({ get: async (key: string) => JSON.stringify(notes[key]) }))
  const seen = new BehaviorSubject(true)
  let layers = ['home']
  const goesOn = [() => seen.next(false), () => (layers = ['home', 'card'])]
  const endedSince = async () => {
    goesOn.shift()?.()
    return 7
  }
  services.lazy<unknown>(RefuelingRepository, () => ({ currentPending: async () => null, endedSince }))
  services.lazy<unknown>(NavigationService, () => ({ layers: () => layers }))
  const openTarget = vi.fn()
  services.lazy<unknown>(DeepLinkReceiver, () => ({ openTarget }))
  const following = followUnanswered(seen).subscribe()
  await vi.advanceTimersByTimeAsync(1000)
  seen.next(true)
  await vi.advanceTimersByTimeAsync(1000)
  expect(goesOn).toEqual([])
  expect(openTarget).not.toHaveBeenCalled()
  layers = ['home']
  await vi.advanceTimersByTimeAsync(10_000)
  expect(openTarget).toHaveBeenCalledWith(
    expect.objectContaining({ args: expect.objectContaining({ mobileTransactionId: 7 }) }),
  )
  following.unsubscribe()
  vi.useRealTimers()
})
