import { beforeEach, expect, test, vi } from 'vitest'
import { errorDialog } from '../dialogs/routes'
import { UnclearOutcomeException } from '../errors'
import { defineScreen } from '../ui/screens/screen'
import { VyrScreenModel } from '../ui/screens/screenModel'
import { defineSheet } from '../ui/screens/sheet'
import { keptPages } from './keptPages'
import { NavigationService } from './navigationService'
import { route, sheet } from './route'

const home = route('home')
const order = route<{ orderId: number }>('orderDetails')
const scanner = route<void, string>('couponScanner')
const form = route<{ done: () => void }>('form')
const language = sheet<void, string>('language')
const done = sheet('done')

const screen = defineScreen<VyrScreenModel, never, never>({
  model: () => new (class extends VyrScreenModel {})(),
  title: 'core.common.empty',
  body: () => null,
})
/** What the network still keeps back. */
const arriving = new Map<string, Promise<void>>()
const navigation = new NavigationService(
  {
    screen: async ({ name }) => {
      await arriving.get(name)
      return screen
    },
    sheet: async ({ name }) => {
      await arriving.get(name)
      return defineSheet({ feedback: name === done.name ? 'success' : undefined, body: () => null })
    },
  },
  () => home,
)
/** One in which the member can follow links. */
async function openFrame() {
  const frame = document.createElement('iframe')
  frame.src = '/favicon.ico'
  const loaded = new Promise((resolve) => frame.addEventListener('load', resolve))
  document.body.append(frame)
  await loaded
  return frame
}
const paths = () => navigation.layers().map((layer) => ('route' in layer ? layer.route.path : layer.kind.path))
const top = () => navigation.layers().at(-1)!

beforeEach(async () => {
  await navigation.replaceAllNamed(home)
  await expect.poll(() => history.state.depth).toBe(0)
})

test('a sheet answers once, also when the way back closes it, and closes nothing but itself', async () => {
  const chosen = navigation.showSheet(language)
  await expect.poll(() => paths()).toEqual(['/home', '/bottom-sheets/language'])
  const { close } = top()
  close('de')
  close('en')
  expect(await chosen).toBe('de')
  expect(paths()).toEqual(['/home'])

  const left = navigation.showSheet(language)
  await expect.poll(() => navigation.layers().length).toBe(2)
  navigation.back()
  expect(await left).toBeUndefined()
  expect(paths()).toEqual(['/home'])
})

test('what was chosen already counts, also when the way back closes the sheet', async () => {
  for (const goBack of [() => navigation.back(), () => history.back()]) {
    const chosen = navigation.showSheet(language)
    await expect.poll(() => history.state.depth).toBe(1)
    top().guard({ mayLeave: () => true, settled: () => 'de' })
    goBack()
    expect(await chosen).toBe('de')
    await expect.poll(() => history.state.depth).toBe(0)
  }
})

test.each(['onTop', 'insteadOfTop', 'alone'] as const)(
  'that something may be booked already stays before the member when a page opens %s',
  async (place) => {
    navigation.showSheet(errorDialog, { error: new UnclearOutcomeException('Look at your points first') })
    await expect.poll(() => navigation.layers().length).toBe(2)
    await navigation.openPage({ route: scanner, args: undefined, place })
    expect(paths().slice(-2)).toEqual(['/coupon-scanner', errorDialog.path])
    top().close()
  },
)

test('a pushed page answers whoever opened it', async () => {
  const scanned = navigation.pushForResult(scanner)
  await expect.poll(() => navigation.layers().length).toBe(2)
  top().close('4711')
  expect(await scanned).toBe('4711')
  expect(paths()).toEqual(['/home'])
})

test('a page that asks first stays until the answer, by the button and by the gesture', async () => {
  await navigation.pushNamed(order, { orderId: 1 })
  await expect.poll(() => history.state.depth).toBe(1)
  const questions: ((answer: boolean) => void)[] = []
  top().guard({ mayLeave: () => new Promise((answer) => questions.push(answer)) })
  const ask = async (goBack: () => unknown) => {
    goBack()
    await expect.poll(() => questions.length).toBe(1)
    return questions.pop()!
  }

  for (const goBack of [() => navigation.back(), () => history.back()]) {
    const answer = await ask(goBack)
    answer(false)
    await expect.poll(() => history.state.depth).toBe(1)
    expect(paths()).toEqual(['/home', '/order-details'])
  }
  const answer = await ask(() => history.back())
  answer(true)
  await expect.poll(() => paths()).toEqual(['/home'])
  await expect.poll(() => history.state.depth).toBe(0)
})

test('the way back goes on where a link in a frame has taken away the step that a page has kept the member on', async () => {
  await navigation.pushNamed(order, { orderId: 1 })
  await expect.poll(() => history.state.depth).toBe(1)
  const frame = await openFrame()
  const mayLeave = vi.fn(() => {
    frame.contentWindow!.history.pushState(null, '')
    return false
  })
  top().guard({ mayLeave })
  history.back()
  await expect.poll(() => mayLeave.mock.calls.length).toBe(1)
  await expect.poll(() => history.state.depth).toBe(1)
  frame.remove()
})

test('a reload brings back the pages up to the first that needs more than plain data', async () => {
  await navigation.pushNamed(order, { orderId: 7 })
  await navigation.pushNamed(form, { done: () => {} })
  await navigation.pushNamed(scanner)
  expect(keptPages()).toEqual([{ name: 'home' }, { name: 'orderDetails', args: { orderId: 7 } }])
})

test('a reload brings back no page whose answer was waited for: it would lead nowhere', async () => {
  navigation.pushForResult(scanner)
  await expect.poll(() => paths()).toEqual(['/home', '/coupon-scanner'])
  expect(keptPages()).toEqual([{ name: 'home' }])
})

const slowly = (name: string) => {
  let arrive = () => {}
  arriving.set(name, new Promise((resolve) => (arrive = resolve)))
  return arrive
}

test('the newest tap wins, a way back takes it back, and neither keeps the app from replacing all', async () => {
  const scannerArrives = slowly('couponScanner')
  const first = navigation.pushNamed(scanner)
  await navigation.pushNamed(order, { orderId: 1 })
  scannerArrives()
  await first
  expect(paths()).toEqual(['/home', '/order-details'])

  const loginArrives = slowly('login')
  const all = navigation.replaceAllNamed(route('login'))
  const formArrives = slowly('form')
  const tapped = navigation.pushNamed(form, { done: () => {} })
  await navigation.back()
  formArrives()
  loginArrives()
  await Promise.all([all, tapped])
  expect(paths()).toEqual(['/login'])
})

test('what a page has asked for that is replaced with all others doesn’t come over the new one', async () => {
  const loginArrives = slowly('login')
  const all = navigation.replaceAllNamed(route('login'))
  const formArrives = slowly('form')
  const tapped = navigation.pushNamed(form, { done: () => {} })
  await expect.poll(navigation.loading).toBe('must')
  loginArrives()
  await all
  expect(navigation.loading()).toBe(false)
  formArrives()
  await tapped
  expect(paths()).toEqual(['/login'])
})

test('a sheet that is still on its way when the member goes back stays away', async () => {
  await navigation.pushNamed(order, { orderId: 1 })
  const sheetArrives = slowly('language')
  const chosen = navigation.showSheet(language)
  await navigation.back()
  sheetArrives()
  expect(await chosen).toBeUndefined()
  expect(paths()).toEqual(['/home'])
})

test('what has come of a purchase shows all the same, and to whoever goes back just then', async () => {
  await navigation.pushNamed(order, { orderId: 1 })
  const newsArrives = slowly('done')
  navigation.showSheet(done)
  await navigation.back()
  newsArrives()
  await expect.poll(paths).toEqual(['/home', done.path])
  await navigation.back()
  expect(paths()).toEqual(['/home', done.path])
  await new Promise((resolve) => setTimeout(resolve, 600))
  await navigation.back()
  expect(paths()).toEqual(['/home'])
})

test('the way back that the member takes just as all pages close doesn’t lead out of the app', async () => {
  await navigation.pushNamed(order, { orderId: 1 })
  await navigation.pushNamed(scanner)
  await expect.poll(() => history.state.depth).toBe(2)
  navigation.openFirst()
  await expect.poll(paths).toEqual(['/home'])
  history.back()
  await new Promise((resolve) => setTimeout(resolve, 200))
  await navigation.pushNamed(order, { orderId: 2 })
  await expect.poll(() => history.state.depth).toBe(1)
  expect(paths()).toEqual(['/home', '/order-details'])
})

test.each([4, 1])('who has followed a link in a frame %i deep stays in the app when all pages close', async (deep) => {
  for (let orderId = 1; orderId <= deep; orderId++) await navigation.pushNamed(order, { orderId })
  await expect.poll(() => history.state.depth).toBe(deep)
  const frame = await openFrame()
  frame.contentWindow!.history.pushState(null, '')
  await navigation.openFirst()
  await expect.poll(() => history.state.depth).toBe(0)
  frame.remove()
})

test('whoever waits for a page too long goes on with what is there, and it doesn’t come over that later', async () => {
  for (const giveUp of [navigation.giveUp, () => navigation.back()]) {
    const scannerArrives = slowly('couponScanner')
    const tapped = navigation.pushNamed(scanner)
    await expect.poll(navigation.loading).toBe('may')
    await giveUp()
    expect(navigation.loading()).toBe(false)
    scannerArrives()
    await tapped
    expect(paths()).toEqual(['/home'])
  }
})

test('whoever goes back while he waits on the first page stays there, and in the app', async () => {
  const scannerArrives = slowly('couponScanner')
  const tapped = navigation.pushNamed(scanner)
  await expect.poll(() => history.state.depth).toBe(1)
  history.back()
  await expect.poll(navigation.loading).toBe(false)
  scannerArrives()
  await tapped
  expect(paths()).toEqual(['/home'])
})

test('a page whose file never comes is waited for no longer than a moment, and the member hears of it', async () => {
  const scannerArrives = slowly('couponScanner')
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const tapped = navigation.pushNamed(scanner)
  await vi.advanceTimersByTimeAsync(15_000)
  vi.useRealTimers()
  await tapped
  expect(navigation.loading()).toBe(false)
  await expect.poll(paths).toEqual(['/home', errorDialog.path])
  scannerArrives()
})

test('the way back can lead past a page, to what lay under it', async () => {
  await navigation.pushNamed(order, { orderId: 1 })
  await navigation.pushNamed(scanner)
  navigation.popThrough(order)
  expect(paths()).toEqual(['/home'])
})

test('whoever has opened a lone page goes on over the first', async () => {
  const question = await navigation.openPage({ route: scanner, place: 'alone' })
  const next = question!.answer.then((answer) => navigation.pushNamed(order, { orderId: Number(answer) }))
  const homeArrives = slowly('home')
  top().close(7)
  setTimeout(homeArrives, 50)
  await next
  expect(paths()).toEqual(['/home', '/order-details'])
})

test('from a lone page the way back leads to the first, and from there out of the app', async () => {
  await navigation.replaceAllNamed(order, { orderId: 1 })
  expect(await navigation.back()).toBe(true)
  await expect.poll(() => paths()).toEqual(['/home'])
  expect(await navigation.back()).toBe(false)
})
