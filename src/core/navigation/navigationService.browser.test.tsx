import { expect, test } from 'vitest'
import { defineScreen } from '../ui/screen'
import { VyrScreenModel } from '../ui/screenModel'
import { defineSheet } from '../ui/sheet'
import { NavigationService } from './navigationService'
import { route, sheet } from './route'

const home = route('home')
const language = sheet<void, string>('language')

const screen = defineScreen({
  model: () => new (class extends VyrScreenModel {})(),
  title: 'core.common.empty',
  body: () => null,
})
const names = (navigation: NavigationService) => navigation.open().map(({ name }) => name)

test('a sheet answers once, also when the way back closes it, and closes nothing but itself', async () => {
  const navigation = new NavigationService({
    screen: async () => screen,
    sheet: async () => defineSheet({ body: () => null }),
  })
  const top = () => navigation.open().at(-1) as { close: (result?: unknown) => void }
  await navigation.pushNamed(home)

  const chosen = navigation.showSheet(language)
  await expect.poll(() => names(navigation)).toEqual(['home', 'language'])
  const { close } = top()
  close('de')
  close('en')
  expect(await chosen).toBe('de')
  expect(names(navigation)).toEqual(['home'])

  const left = navigation.showSheet(language)
  await expect.poll(() => names(navigation)).toEqual(['home', 'language'])
  navigation.back()
  expect(await left).toBeUndefined()
  expect(names(navigation)).toEqual(['home'])
})
