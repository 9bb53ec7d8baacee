import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { of, Subject } from 'rxjs'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { AnalyticsService, latestTap } from '../../analytics'
import { AppLifecycle } from '../../device/lifecycle'
import { errorDialog } from '../../dialogs/routes'
import { errorDialogView } from '../../dialogs/views'
import { NavigationService } from '../../navigation/navigationService'
import { route } from '../../navigation/route'
import { services } from '../../services'
import { VyrAuthorizationService } from '../../session'
import { Button } from '../Button'
import { ButtonLook } from '../ButtonLook'
import { Card } from '../Card'
import { Field } from '../fields/field'
import { SelectField } from '../fields/SelectField'
import { Switch } from '../fields/Switch'
import { TextField } from '../fields/TextField'
import { IsShown } from './isShown'
import { ScreenView } from './ScreenView'
import { defineScreen, type Screen } from './screen'
import { VyrScreenModel } from './screenModel'
import { messagesAbout, tapsAbout } from './tapsAbout'

const months = [1, 3].map((value) => ({ value, label: `${value} Monate` }))

class StampsScreenModel extends VyrScreenModel {
  override get analyticsItem() {
    return { type: 'Stamp', value: 7 }
  }
  override load() {
    this.watch(of(7), () => {})
  }
  override onReturned() {
    reports.push('returned')
  }
}
const stamps = defineScreen({
  model: () => new StampsScreenModel(),
  title: 'stamps.list.title',
  guest: { text: 'stamps.list.guest' },
  body: () => (
    <>
      <Button name="next_button">Weiter</Button>
      <Card
        name="reward_item_tap"
        data-key="reward_tile"
        onClick={() => {}}
        {...tapsAbout('Reward', 'CUP')}
        {...messagesAbout('Home', 'stamps')}
      >
        Becher
        <ButtonLook name="reward_button">Ansehen</ButtonLook>
      </Card>
      <Switch field={new Field(false)} label="Nachrichten" name="push_switch" />
      <SelectField field={new Field(1)} label="Zeitraum" name="ranges_button" options={months} />
      <TextField field={new Field('')} label="Ort" name="city" />
    </>
  ),
})

let reports: unknown[]
const report = (what: string) => async (about: object) => {
  reports.push([what, about])
  return { stop: () => reports.push('loaded') }
}
const view = (name: string, screen: unknown, shown = true) => (
  <IsShown value={shown}>
    <ScreenView
      screen={screen as Screen<never, never>}
      route={route(name)}
      args={undefined}
      close={() => {}}
      canGoBack={false}
    />
  </IsShown>
)
const show = (isAuthorized: boolean, shown = true, whole = view('stampsList', stamps, shown)) => {
  services.lazy(VyrAuthorizationService, () => ({ isAuthorized }) as VyrAuthorizationService)
  root.render(whole)
}

let root: ReturnType<typeof createRoot>
beforeEach(() => {
  reports = []
  const analytics = {
    routeDidPush: report('shown'),
    routeDidPop: report('left'),
    logClick: report('tapped'),
    createDisplayTrace: report('opened'),
    logError: report('error'),
  }
  services.lazy(AnalyticsService, () => analytics as unknown as AnalyticsService)
  root = createRoot(document.body.appendChild(document.createElement('div')))
})
afterEach(() => root.unmount())

test('a guest reads why he sees nothing, and nothing is loaded; analytics learn whether that wins him', async () => {
  services.lazy(NavigationService, () => ({ showSheet: async () => undefined }) as unknown as NavigationService)
  show(false)
  await expect.element(page.getByText('Stempel zu sehen')).toBeVisible()
  await page.getByRole('button', { name: 'Registrieren' }).click()
  const item = { type: 'Route', value: '/stamps-list' }
  const screen = { screenName: '/stamps-list', item }
  await expect
    .poll(() => reports)
    .toEqual([
      ['shown', screen],
      ['tapped', { name: 'register_button', item, screen }],
    ])
})

test('a title that has to be loaded has another in its place until then', async () => {
  const loaded = new Subject<void>()
  class Loading extends VyrScreenModel {
    override load() {
      this.watch(loaded, () => {})
    }
  }
  const definition = { model: () => new Loading(), title: () => 'Bestellungen (3)', body: () => null }
  const orders = defineScreen({ ...definition, titleAtOnce: 'orders.list.title' })
  show(true, true, view('ordersList', orders))
  await expect.element(page.getByRole('heading')).toHaveTextContent(/^Bestellungen$/)
  loaded.next()
  await expect.element(page.getByRole('heading')).toHaveTextContent('Bestellungen (3)')
})

test('what a detail page shows comes to lie where its place was kept', async () => {
  const loading = new Subject<number>()
  class CupScreenModel extends VyrScreenModel {
    override load() {
      this.watch(loading, () => {})
    }
  }
  const body = () => <div>Becher</div>
  const cup = defineScreen({ model: () => new CupScreenModel(), title: 'stamps.list.title', kind: 'detail', body })
  show(true, true, view('stampDetails', cup))
  const place = () => document.querySelector('[aria-busy]')?.getBoundingClientRect().top
  await expect.poll(place).toBeDefined()
  const kept = place()
  loading.next(7)
  await expect.element(page.getByText('Becher')).toBeVisible()
  expect(page.getByText('Becher').element().getBoundingClientRect().top).toBe(kept)
})

test('analytics learn of a screen, of its first load and of the taps on it', async () => {
  show(true)
  await page.getByRole('button', { name: 'Weiter' }).click()
  await page.getByRole('button', { name: 'Becher' }).click({ position: { x: 2, y: 2 } })
  await page.getByText('Ansehen').click()
  await page.getByRole('switch').click()
  await page.getByRole('combobox').selectOptions('3 Monate')
  await page.getByRole('textbox').click()
  root.unmount()
  const screen = { screenName: '/stamps-list', item: { type: 'Stamp', value: 7 } }
  await expect
    .poll(() => reports)
    .toEqual([
      ['shown', screen],
      ['opened', screen],
      'loaded',
      ['tapped', { name: 'next_button', item: screen.item, screen }],
      ['tapped', { name: 'reward_item_tap', item: { type: 'Reward', value: 'CUP' }, screen }],
      ['tapped', { name: 'reward_button', item: { type: 'Reward', value: 'CUP' }, screen }],
      ['tapped', { name: 'push_switch', item: screen.item, screen }],
      ['tapped', { name: 'ranges_button', item: screen.item, screen }],
      ['left', screen],
    ])
})

const missing = { type: 'missing_customer_data' }
test.each([
  ['the page under it', 'Weiter', {}, { type: 'Stamp', value: 7 }],
  ['what led to it, where that says so', 'Becher', {}, { type: 'Home', value: 'stamps' }],
  ['what it is told', 'Weiter', { source: missing }, missing],
])('a message is seen and closed, and both are about %s', async (_, tapped, args, item) => {
  show(true)
  await page.getByRole('button', { name: tapped }).click()
  const { View, sheet } = errorDialogView
  root.render(
    <View kind={errorDialog as never} sheet={sheet as never} args={{ error: 'Nein', ...args }} close={() => {}} />,
  )
  await page.getByRole('button', { name: 'Schließen' }).click()
  const screen = { screenName: '/dialogs/error', item }
  await expect
    .poll(() => reports.slice(-2))
    .toEqual([
      ['shown', screen],
      ['tapped', { name: 'close_button', item, screen }],
    ])
})

test('a tap on a screen within another counts once, for the inner one', async () => {
  const menu = defineScreen({
    model: () => new (class extends VyrScreenModel {})(),
    title: () => '',
    body: () => view('stampsList', stamps),
  })
  show(true, true, view('mainMenu', menu))
  await page.getByRole('button', { name: 'Weiter' }).click()
  const taps = () =>
    reports.flatMap((one) => (Array.isArray(one) && one[0] === 'tapped' ? [one[1].screen.screenName] : []))
  await expect.poll(taps).toEqual(['/stamps-list'])
  expect(latestTap.about.screen?.screenName).toBe('/stamps-list')
})

test('each control with a name has a key of its own: its page’s, or the one it brings', async () => {
  show(true)
  await expect.element(page.getByText('Becher')).toBeVisible()
  const keys = [...document.querySelectorAll('[data-key] [data-key]')].map((view) => view.getAttribute('data-key'))
  expect(keys).toEqual([
    'stamps_screen_next_button',
    'reward_tile',
    'stamps_screen_reward_button',
    'stamps_screen_push_switch',
    'stamps_screen_ranges_button',
    'stamps_screen_city',
  ])
})

test.each(['body', 'panel'])(
  'data that a %s can’t show leave the app whole, with a way to try again',
  async (place) => {
    let offers: string[] | undefined
    const screen = defineScreen({
      model: () => new (class extends VyrScreenModel {})(),
      title: () => 'Angebote',
      body: () => null,
      [place]: () => <p>{offers!.join()}</p>,
    })
    show(true, true, view('offersList', screen))
    const retry = page.getByRole('button', { name: 'Erneut versuchen' })
    await expect.element(retry).toBeVisible()
    offers = ['Blumen']
    await retry.click()
    await expect.element(page.getByText('Blumen')).toBeVisible()
  },
)

test('a screen learns that the member is back, from another page or from another app', async () => {
  const changes = new Subject<'paused' | 'resumed'>()
  services.lazy(AppLifecycle, () => ({ changes }))
  const returns = () => reports.filter((one) => one === 'returned').length
  show(true)
  await expect.element(page.getByText('Becher')).toBeVisible()
  expect(returns()).toBe(0)
  flushSync(() => show(true, false))
  changes.next('resumed')
  expect(returns()).toBe(0)
  flushSync(() => show(true))
  await expect.poll(returns).toBe(1)
  changes.next('paused')
  changes.next('resumed')
  expect(returns()).toBe(2)
})
