import { createRoot } from 'react-dom/client'
import { BehaviorSubject, concat, NEVER, type Observable, of, Subject, throwError } from 'rxjs'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { DatabaseService } from '../../core/database/database'
import { DatabaseUpdateDatabaseModel } from '../../core/database/freshness'
import { IndexedDatabase } from '../../core/database/indexedDatabase'
import { ModelRegistry } from '../../core/database/modelRegistry'
import { SearchHintsDatabaseModel } from '../../core/database/searchHints'
import { NetworkConnectivityService } from '../../core/device/connectivity'
import type { Connection } from '../../core/device/phone'
import { NoConnectionException } from '../../core/errors'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { type SearchSource, type SearchTag, search } from '../../core/ui/lists/searchSource'
import { ScreenView } from '../../core/ui/screens/ScreenView'
import { defineSearchScreen } from './defineSearchScreen'
import { SearchScreen } from './SearchScreen'

const drinks = ['Kaffee', 'Kakao', 'Tee']
const find = vi.fn((text: string, _tags: readonly SearchTag[]): Observable<readonly string[]> => {
  const found = drinks.filter((drink) => drink.toLowerCase().includes(text.toLowerCase()))
  return concat(of(found), NEVER)
})
const open = vi.fn()
const source: SearchSource<string> = {
  key: 'DrinksSearch',
  title: 'core.common.search',
  search: find,
  refresh: async () => {},
  tags: () => of([{ code: 'heiß' }]),
  id: (drink) => drink,
  label: (drink) => drink,
  open,
  card: (drink) => <article>{drink}</article>,
}

const connections = new BehaviorSubject<readonly Connection[]>([])
services.lazy(NetworkConnectivityService, () => new NetworkConnectivityService({ connections }))

let database: IndexedDatabase
let shown: ReturnType<typeof createRoot>
/** What the way back asks. */
let mayLeave: () => unknown

beforeEach(async () => {
  vi.clearAllMocks()
  database = new IndexedDatabase(new ModelRegistry([SearchHintsDatabaseModel, DatabaseUpdateDatabaseModel]))
  await database.init('key', async () => 'key')
  services.lazy(DatabaseService, () => database)
  services.lazy(VyrAuthorizationService, () => ({ isAuthorized: true }) as VyrAuthorizationService)
  shown = createRoot(document.body.appendChild(document.createElement('div')))
  show(SearchScreen)
})
afterEach(async () => {
  shown.unmount()
  await database.reset()
})

const show = (screen: object) =>
  shown.render(
    <ScreenView
      key={String(screen === SearchScreen)}
      route={search}
      screen={screen as never}
      args={{ source }}
      close={() => {}}
      canGoBack
      guard={(wayBack) => {
        mayLeave = wayBack.mayLeave
      }}
    />,
  )

const field = page.getByRole('searchbox')
const row = (name: string) => page.getByRole('button', { name, exact: true })
/** What the member has typed so far. */
function enter(text: string) {
  const input = field.element()
  Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')!.set!.call(input, text)
  input.dispatchEvent(new InputEvent('input', { bubbles: true }))
}
const texts = () => find.mock.calls.map(([text]) => text)

test('it searches once the member pauses, from three letters on, and at once for what he has searched before', async () => {
  await userEvent.type(field, 'ka')
  await new Promise((resolve) => setTimeout(resolve, 600))
  expect(texts()).toEqual([])
  // In one moment: a busy machine would pause between two letters.
  for (const text of ['kaf', 'kaff', 'kaffe', 'kaffee']) enter(text)
  expect(texts()).toEqual([])
  await row('Kaffee').click()
  expect(texts()).toEqual(['kaffee'])
  expect(open).toHaveBeenCalledWith('Kaffee')

  await userEvent.type(field, '{Enter}')
  await expect.element(page.getByRole('article')).toHaveTextContent('Kaffee')
  expect(mayLeave()).toBe(false)
  await row('Löschen').click()
  await expect.element(field).toHaveValue('')
  find.mockClear()
  await row('kaffee').click()
  expect(texts()).toEqual(['kaffee'])
  await expect.element(row('Kaffee')).toBeVisible()
  expect(mayLeave()).toBe(true)
})

test('a short word counts when the member says that he means it, and a tag needs no word', async () => {
  await userEvent.type(field, 'te{Enter}')
  await expect.element(page.getByRole('article')).toHaveTextContent('Tee')
  mayLeave()
  await row('Löschen').click()
  await row('#heiß').click()
  await expect.element(row('Kakao')).toBeVisible()
  expect(find).toHaveBeenLastCalledWith('', [{ code: 'heiß' }])
})

test('where nobody can say what bears a tag, the text alone narrows, and the page says so until the network is back', async () => {
  find.mockImplementationOnce(() => throwError(() => new NoConnectionException('offline')))
  await row('#heiß').click()
  await expect.element(row('Kakao')).toBeVisible()
  const note = page.getByText('konnten nicht berücksichtigt werden')
  await expect.element(note).toBeVisible()
  connections.next(['wifi'])
  await expect.poll(() => note.query()).toBeNull()
  expect(find).toHaveBeenLastCalledWith('', [{ code: 'heiß' }])
  await row('#heiß').click()
  await expect.poll(() => row('Kakao').query()).toBeNull()
})

test('a search that fails says so, and goes on with the next try', async () => {
  find.mockImplementationOnce(() => throwError(() => new NoConnectionException('offline')))
  await field.fill('kakao')
  await row('Erneut versuchen').click()
  await expect.element(row('Kakao')).toBeVisible()
  await field.fill('saft')
  await expect.element(page.getByText('Keine Ergebnisse gefunden')).toBeVisible()
})

test('of several kinds, one that is slow and one that fails keep nobody from the others', async () => {
  const slow = new Subject<readonly string[]>()
  const kinds = [
    { ...source, heading: 'Warm' },
    { ...source, heading: 'Kalt', search: () => slow },
    { ...source, heading: 'Süß', search: () => throwError(() => new NoConnectionException('offline')) },
  ]
  show(
    defineSearchScreen(() => ({
      key: 'DrinksSearch',
      title: 'Suche',
      words: 'core.global_search',
      emptyKey: 'empty_widget',
      kinds: () => of(kinds),
      tags: () => of([]),
      things: () => null,
    })),
  )
  await userEvent.type(field, 'kaffee')
  await expect.element(page.getByRole('heading', { name: 'Warm' })).toBeVisible()
  slow.next(['Eiskaffee'])
  await expect.element(page.getByRole('list', { name: 'Kalt' })).toHaveTextContent('Eiskaffee')
  expect(page.getByRole('heading', { name: 'Süß' }).query()).toBeNull()
  // With nothing from the others, what failed may have had it.
  await field.fill('saft')
  await expect.poll(() => page.getByRole('list', { name: 'Kalt' }).query()).toBeNull()
  slow.next([])
  await expect.element(row('Erneut versuchen')).toBeVisible()
})
