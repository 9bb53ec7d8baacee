import { expect, test } from 'vitest'
import { page } from '../core/module'
import { route } from '../core/navigation/route'
import type { Screen } from '../core/ui/screens/screen'
import { viewFinder } from './modules'

const home = route('home')
const module = (name: string) => {
  const view = { definition: { title: name } } as unknown as Screen<void>
  return { name, pages: [page(home, async () => view)] }
}

test('a later module puts its screen in place of an earlier one; a route without any still opens', async () => {
  const { screen } = viewFinder([module('home'), module('ext/home'), { name: 'other' }])
  expect((await screen(home)).definition.title).toBe('ext/home')
  expect((await screen(route('orders'))).definition.body).toBeTypeOf('function')
})
