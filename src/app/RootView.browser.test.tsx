import { createRoot } from 'react-dom/client'
import { beforeEach, expect, test } from 'vitest'
import { forgetPages } from '../core/navigation/keptPages'
import { NavigationService } from '../core/navigation/navigationService'
import { route, sheet } from '../core/navigation/route'
import { overrideTexts, t } from '../core/translations/texts'
import { defineScreen } from '../core/ui/screens/screen'
import { VyrScreenModel } from '../core/ui/screens/screenModel'
import { defineSheet } from '../core/ui/screens/sheet'
import { RootView } from './RootView'

beforeEach(forgetPages)

test("the editors' new texts show on all open pages, which keep what was typed", async () => {
  const [first, second] = [route('first'), route('second')]
  const screen = defineScreen<VyrScreenModel, never, never>({
    model: () => new (class extends VyrScreenModel {})(),
    title: 'core.common.empty',
    public: true,
    body: () => <input aria-label={t('core.common.search')} />,
  })
  const views = { screen: async () => screen, sheet: () => Promise.reject(new Error('No sheets')) }
  const navigation = new NavigationService(views, () => first)
  const container = document.body.appendChild(document.createElement('div'))
  createRoot(container).render(<RootView navigation={navigation} />)
  await navigation.start()
  await navigation.pushNamed(second)
  const fields = () => [...container.querySelectorAll('input')]
  await expect.poll(() => fields().length).toBe(2)
  fields()[0]!.value = 'Kaffee'

  await overrideTexts('de', '{"core": {"common": {"search": "Finde was"}}}')
  await expect.poll(() => fields().map(({ ariaLabel }) => ariaLabel)).toEqual(['Finde was', 'Finde was'])
  expect(fields()[0]!.value).toBe('Kaffee')
})

test('a page or a message that can’t be shown closes, and leaves the others', async () => {
  const [first, broken, message] = [route('first'), route('broken'), sheet('message')]
  const nothing = (): never => {
    throw new Error('no data')
  }
  const screenOf = (title: () => string) =>
    defineScreen<VyrScreenModel, never, never>({
      model: () => new (class extends VyrScreenModel {})(),
      title,
      public: true,
      body: () => null,
    })
  const navigation = new NavigationService(
    {
      screen: async ({ name }) => screenOf(name === 'broken' ? nothing : () => 'Start'),
      sheet: async () => defineSheet<never, never>({ body: nothing }),
    },
    () => first,
  )
  const container = document.body.appendChild(document.createElement('div'))
  createRoot(container).render(<RootView navigation={navigation} />)
  await navigation.start()
  await navigation.pushNamed(broken)
  await expect.poll(() => navigation.layers().length).toBe(1)
  expect(await navigation.showSheet(message)).toBe(undefined)
  expect(navigation.layers()).toHaveLength(1)
  expect(container.textContent).toContain('Start')
})
