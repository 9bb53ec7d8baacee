import { flushSync } from 'react-dom'
import { createRoot, type Root } from 'react-dom/client'
import { BehaviorSubject, of } from 'rxjs'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { NavigationService } from '../../../core/navigation/navigationService'
import { ProgressTrackersRepository } from '../../../core/reference/progressTrackers'
import {
  RecognitionSchemaRepository,
  VyrRecognitionSchemaDatabaseModel,
} from '../../../core/reference/recognitionSchema'
import { services } from '../../../core/services'
import { VyrAuthorizationService } from '../../../core/session'
import { ScreenView } from '../../../core/ui/screens/ScreenView'
import { CmsPagesRepository } from '../../cms/pages'
import { CustomerService } from '../customerService'
import { customerRecognitionSchemaTier } from '../routes'
import { RecognitionSchemaTierScreen } from './RecognitionSchemaTierScreen'

const tier = (code: string, priority: number) => ({ code, name: code, priority })
const schemaOf = (...recognitionTiers: object[]) =>
  new VyrRecognitionSchemaDatabaseModel({ code: 'S', recognitionTiers: recognitionTiers as never })
const schema = new BehaviorSubject<VyrRecognitionSchemaDatabaseModel | null>(null)
const watchTiers = vi.fn(() => of([{ ...tier('Drive', 3), endDate: null }]))
const watchTrackers = vi.fn(() => of([]))

let root: Root
beforeEach(() => {
  root = createRoot(document.body.appendChild(document.createElement('div')))
  const register = (key: new (...args: never[]) => unknown, made: object) => services.lazy(key, () => made)
  register(NavigationService, {})
  register(RecognitionSchemaRepository, { schema: { watch: () => schema } })
  register(CmsPagesRepository, { page: { watch: (alias: string) => of({ content: `About ${alias}` }) } })
  register(CustomerService, { watchSchemaTiers: watchTiers })
  register(ProgressTrackersRepository, { trackers: { watch: watchTrackers } })
})
afterEach(() => root.unmount())

function show(isAuthorized: boolean) {
  services.lazy(VyrAuthorizationService, () => ({ isAuthorized }) as VyrAuthorizationService)
  flushSync(() =>
    root.render(
      <ScreenView
        route={customerRecognitionSchemaTier}
        screen={RecognitionSchemaTierScreen as never}
        args={undefined}
        close={() => {}}
        canGoBack={false}
      />,
    ),
  )
}
const text = () => document.body.textContent
const chosen = () => document.querySelector('[aria-selected=true]')?.textContent

test('the chosen tier and its description stay together when the tiers come anew', async () => {
  schema.next(schemaOf(tier('Sport', 1), tier('Drive', 3), tier('Active', 2)))
  show(true)
  await expect.poll(chosen).toBe('Drive')
  expect(text()).toContain('About tier_3')
  document.querySelectorAll<HTMLElement>('[role=tab]')[1]!.click()
  await expect.poll(text).toContain('About tier_2')

  schema.next(schemaOf(tier('New', 4), tier('Drive', 3), tier('Active', 2)))
  await expect.poll(text).toContain('New')
  expect(chosen()).toBe('Active')
  expect(text()).toContain('About tier_2')
})

test('a guest sees the tier that he would get, and nobody asks for his own', async () => {
  vi.clearAllMocks()
  schema.next(schemaOf(tier('Sport', 1), tier('Drive', 3)))
  show(false)
  await expect.poll(() => document.querySelector('strong')?.textContent).toBe('Drive')
  expect(watchTiers).not.toHaveBeenCalled()
  expect(watchTrackers).not.toHaveBeenCalled()
})
