import { beforeAll, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { AnalyticsService } from '../core/analytics'
import { NoConnectionException } from '../core/errors'
import { services } from '../core/services'
import { UnsupportedDeviceException } from './StartupFailed'
import { start } from './start'
import { startupSteps } from './startup'

beforeAll(async () => {
  const settings = document.createElement('script')
  settings.src = '/settings.js'
  document.head.append(settings)
  await new Promise((resolve) => settings.addEventListener('load', resolve))
})

const broken = (error: unknown) => () => {
  throw error
}

async function startBrokenAt(at: number, error: unknown) {
  document.body.replaceChildren()
  const root = document.body.appendChild(document.createElement('div'))
  await start(root, startupSteps.slice(0, at).concat({ name: 'broken', run: broken(error) }))
}

test.each(startupSteps.map(({ name }, at) => [name, at] as const))(
  'when "%s" fails, the member learns what to do',
  async (_, at) => {
    await startBrokenAt(at, new Error('broken'))
    await expect.element(page.getByRole('button', { name: 'Erneut versuchen' })).toBeVisible()
    await expect.element(page.getByRole('button', { name: 'App zurücksetzen' })).toBeVisible()
  },
)

test('a start that fails is told to those who mend it', async () => {
  const error = new Error('broken')
  const told = vi.fn(async () => {})
  const listen = () => {
    vi.spyOn(services.get(AnalyticsService), 'logError').mockImplementation(told)
    throw error
  }
  await start(document.body.appendChild(document.createElement('div')), [
    startupSteps[0]!,
    { name: 'broken', run: listen },
  ])
  expect(told.mock.calls).toEqual([[error]])
})

test('without a network there is nothing to reset; on a wrong device nothing to try again', async () => {
  await startBrokenAt(0, new NoConnectionException(''))
  await expect.element(page.getByRole('button', { name: 'Erneut versuchen' })).toBeVisible()
  expect(page.getByRole('button').elements()).toHaveLength(1)
  await startBrokenAt(0, new UnsupportedDeviceException())
  await expect.element(page.getByText('Gerät nicht unterstützt')).toBeVisible()
  expect(page.getByRole('button').elements()).toEqual([])
})
