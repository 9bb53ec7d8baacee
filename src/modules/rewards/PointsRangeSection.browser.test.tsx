import { flushSync } from 'react-dom'
import { createRoot, type Root } from 'react-dom/client'
import { NEVER, type Observable, of, throwError } from 'rxjs'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { Field } from '../../core/ui/fields/field'
import { PointsRepository } from '../points/pointsRepository'
import { PointsRangeSection } from './PointsRangeSection'

let root: Root
beforeEach(() => {
  root = createRoot(document.body.appendChild(document.createElement('div')))
})
afterEach(() => root.unmount())

function show(balance: Observable<unknown>, isAuthorized = true) {
  services.lazy(VyrAuthorizationService, () => ({ isAuthorized }) as VyrAuthorizationService)
  services.lazy(PointsRepository, () => ({ watchBalance: () => balance }) as unknown as PointsRepository)
  const [start, end] = [new Field('10'), new Field('20')]
  flushSync(() => root.render(<PointsRangeSection start={start} end={end} max={5000} />))
  return { range: () => `${start.value}-${end.value}` }
}
const link = () => document.querySelector<HTMLButtonElement>('[name=my_balance_button]')

test.each([
  ['less than the dearest reward', of({ totalPointsBalance: 1200 }), '0-1200'],
  ['more than the dearest reward', of({ totalPointsBalance: 9000 }), '0-5000'],
  ['no balance', of(null), '10-20'],
  ['a balance that can’t be had', throwError(() => new Error('no network')), '10-20'],
])('a member with %s asks for what he can afford', async (_, balance, wanted) => {
  const { range } = show(balance)
  link()!.click()
  await expect.poll(() => link()!.disabled).toBe(false)
  expect(range()).toBe(wanted)
})

test('a guest has no balance to go by', () => {
  show(NEVER, false)
  expect(link()).toBeNull()
})
