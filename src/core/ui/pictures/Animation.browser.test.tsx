import type { AnimationItem } from 'lottie-web'
import { createRoot } from 'react-dom/client'
import { expect, test, vi } from 'vitest'
import { CmsConfiguration } from '../../configuration'
import { CmsAnimationsService } from '../../files/stores'
import { services } from '../../services'
import { Animation } from './Animation'
import { FrameAnimationController } from './frameAnimationController'

test('a film is played by its stretches, and lets go when its view goes', async () => {
  const root = createRoot(document.body.appendChild(document.createElement('div')))
  const film = await new Promise<AnimationItem>((onLoaded) =>
    root.render(<Animation name="lotteries/spinning_wheel" onLoaded={onLoaded} />),
  )
  const wheel = new FrameAnimationController()
  wheel.drive(film)
  expect(wheel.periodFor(50, 106)).toBe(1400)

  wheel.repeatFrames(50, 60)
  const seen: number[] = []
  film.addEventListener('enterFrame', ({ currentTime }) => seen.push(currentTime))
  await expect.poll(() => seen.length).toBeGreaterThan(40)
  expect(Math.min(...seen)).toBeGreaterThanOrEqual(50)
  expect(Math.max(...seen)).toBeLessThan(60)

  await wheel.animateToFrame(49)
  expect(film.currentFrame).toBe(49)

  wheel.repeatFrames(50, 105)
  root.unmount()
  const played = seen.length
  await new Promise((resolve) => setTimeout(resolve, 100))
  expect(seen.length).toBe(played)
})

test('an animation that can’t be had is no failure of the app', async () => {
  const stored = vi.fn(() => Promise.reject(new Error('No connection')))
  const failed = vi.fn((event: Event) => event.preventDefault())
  addEventListener('unhandledrejection', failed)
  services.lazy(CmsConfiguration, () => new CmsConfiguration({ cmsAnimationsEnabled: true }))
  services.lazy(CmsAnimationsService, () => ({ stored }) as unknown as CmsAnimationsService)
  const root = createRoot(document.body.appendChild(document.createElement('div')))
  root.render(<Animation name="lotteries/spinning_wheel" />)
  await expect.poll(() => stored.mock.calls.length).toBe(1)
  await new Promise((resolve) => setTimeout(resolve, 100))
  expect(failed).not.toHaveBeenCalled()
  root.unmount()
})
