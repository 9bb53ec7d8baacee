import { createRoot, type Root } from 'react-dom/client'
import { NEVER, of, throwError } from 'rxjs'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { ScreenView } from '../../core/ui/screens/ScreenView'
import { PointsScreen } from './PointsScreen'
import { PointsRepository } from './pointsRepository'
import { points } from './routes'

let root: Root
beforeEach(() => {
  services.lazy(VyrAuthorizationService, () => ({ isAuthorized: true }) as VyrAuthorizationService)
  root = createRoot(document.body.appendChild(document.createElement('div')))
})
afterEach(() => root.unmount())

function show(balance: object | null) {
  const repository = {
    watchBalance: () => of(balance),
    watchForecast: () => throwError(() => new Error('No answer')),
    watchPackages: () => NEVER,
  }
  services.lazy(PointsRepository, () => repository as unknown as PointsRepository)
  root.render(<ScreenView route={points} screen={PointsScreen as never} close={() => {}} canGoBack />)
}

test('a member sees his points, whatever becomes of what stands beside them', async () => {
  show({ totalPointsBalance: 2480 })
  await expect.element(page.getByText('2.480')).toBeVisible()
})

test('a new member reads how he comes to points, and is offered no new try', async () => {
  show(null)
  await expect.element(page.getByText('Punkte gibt es mit einer Karte')).toBeVisible()
  expect(document.querySelector('[name=retry_button]')).toBe(null)
})
