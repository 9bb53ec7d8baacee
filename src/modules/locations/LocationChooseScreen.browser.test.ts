import { expect, test } from 'vitest'
import { NavigationService } from '../../core/navigation/navigationService'
import { route } from '../../core/navigation/route'
import { services } from '../../core/services'
import { search } from '../../core/ui/lists/searchSource'
import { LocationChooseScreenModel } from './LocationChooseScreen'
import { Location } from './location'
import { locationChoose } from './routes'

const view = async () => ({ sheet: {} }) as never
const navigation = new NavigationService({ screen: view, sheet: view }, () => route('home'))
services.lazy(NavigationService, () => navigation)
const names = () => navigation.layers().map((layer) => ('route' in layer ? layer.route.name : 'sheet'))

/** With these pages over the one that has asked for it. */
async function choose(...pages: readonly (typeof locationChoose | typeof search)[]) {
  for (const page of pages) await navigation.openPage({ route: page, args: { source: {} } })
  const chooser = navigation.layers()[names().lastIndexOf('locationChoose')]!
  const model = new LocationChooseScreenModel((station) => chooser.close(station))
  model.found = { stations: [new Location({ locationId: 7 })] }
  const chosen = model.open(7)
  await expect.poll(() => names().at(-1)).toBe('sheet')
  navigation.layers().at(-1)!.close(true)
  await chosen
  return names()
}

test('a station that is chosen goes to the page that has asked for it, wherever it was found and whatever lies below', async () => {
  await navigation.start()
  expect(await choose(locationChoose, search)).toEqual(['home'])
  await navigation.pushNamed(search, { source: {} as never })
  expect(await choose(locationChoose)).toEqual(['home', 'search'])
})
