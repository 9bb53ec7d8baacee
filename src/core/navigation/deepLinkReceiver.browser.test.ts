import { Subject } from 'rxjs'
import { expect, test } from 'vitest'
import { WebLinksConfig } from '../configuration'
import { LinkSource } from '../device/links'
import { services } from '../services'
import { VyrAuthorizationService } from '../session'
import { defineScreen } from '../ui/screens/screen'
import { VyrScreenModel } from '../ui/screens/screenModel'
import { defineSheet } from '../ui/screens/sheet'
import { DeepLinkReceiver } from './deepLinkReceiver'
import { DeepLinksHandlerService } from './deepLinksHandlerService'
import { link, number, redirect, text } from './link'
import { NavigationService } from './navigationService'
import { route, sheet } from './route'

const [home, coupons, news] = [route('home'), route('couponsList'), route('news')]
const mainMenu = route<{ initialTab: number }>('mainMenu')
const order = route<{ orderId: number }>('orderDetails')
const stations = route('mainMenuLocations')
const finder = route<{ initialTab: number } | void>('stationFinder')
const cards = sheet('identifiers')
const terms = route<void, boolean>('terms', { first: true })
const card = route<{ code: string }>('newCard', { first: true })

const screen = defineScreen<VyrScreenModel, never, never>({
  model: () => new (class extends VyrScreenModel {})(),
  title: 'core.common.empty',
  body: () => null,
})
const links = new Subject<string>()
const session = { isAuthorized: true }
const navigation = new NavigationService(
  { screen: async () => screen, sheet: async () => defineSheet({ body: () => null }) },
  () => home,
)
services.lazy(LinkSource, () => ({ links }))
services.lazy(VyrAuthorizationService, () => session as VyrAuthorizationService)
services.lazy(WebLinksConfig, () => new WebLinksConfig({}))
services.lazy(NavigationService, () => navigation)
services.lazy(
  DeepLinksHandlerService,
  () =>
    new DeepLinksHandlerService([
      link({ path: '/news', opens: news }),
      link({ path: '/coupons', opens: coupons }),
      link({ path: '/orders/*', opens: order, args: number('orderId') }),
      link({ path: '/stations', opens: stations }),
      link({ path: '/cards', opens: cards, for: 'member' }),
      link({ path: '/cards/*', opens: card, args: text('code') }),
    ]),
)
const receiver = new DeepLinkReceiver([redirect(coupons, mainMenu, { initialTab: 1 }), redirect(stations, finder)])
const open = () => navigation.layers().map((layer) => ('route' in layer ? layer.route.path : layer.kind.path))

test('a link waits for the first page, opens over what is open, and the main menu takes the place of all', async () => {
  receiver.start()
  links.next('/news')
  links.next('/orders/7')
  await navigation.start()
  expect(open()).toEqual(['/home'])
  await receiver.handlePendingDeepLink()
  expect(open()).toEqual(['/home', '/order-details'])

  navigation.showSheet(cards)
  await expect.poll(() => open().length).toBe(3)
  links.next('/news')
  await expect.poll(open).toEqual(['/home', '/order-details', '/bottom-sheets/identifiers', '/news'])
  await navigation.back()
  expect(open().at(-1)).toBe('/bottom-sheets/identifiers')

  links.next('/coupons')
  await expect.poll(open).toEqual(['/main-menu'])
  expect(navigation.layers()[0]?.args).toEqual({ initialTab: 1 })
})

test('a link to what the member has before him opens no second one', async () => {
  await navigation.replaceAllNamed(home)
  for (const path of ['/orders/7', '/orders/7', '/orders/8']) await receiver.open(path)
  expect(navigation.layers().map(({ args }) => args)).toEqual([undefined, { orderId: 7 }, { orderId: 8 }])

  await navigation.replaceAllNamed(home)
  navigation.pushNamed(finder, { initialTab: 1 })
  await expect.poll(() => open().length).toBe(2)
  await receiver.open('/stations')
  expect(open()).toEqual(['/home', '/station-finder'])
})

test("a guest is offered the ways in, and the member's sheet opens once he is in", async () => {
  session.isAuthorized = false
  await navigation.replaceAllNamed(home)
  links.next('/cards')
  await expect.poll(open).toEqual(['/home', '/bottom-sheets/guest-options'])
  // The system can deliver a link twice.
  links.next('/cards')
  await new Promise((resolve) => setTimeout(resolve, 50))
  expect(open()).toEqual(['/home', '/bottom-sheets/guest-options'])

  session.isAuthorized = true
  await navigation.replaceAllNamed(home)
  await receiver.handlePendingDeepLink()
  await expect.poll(open).toEqual(['/home', '/bottom-sheets/identifiers'])
})

test('a guest who has followed a link to a tab has it before him again once he is in', async () => {
  session.isAuthorized = false
  await navigation.replaceAllNamed(home)
  await receiver.open('/coupons')
  expect(open()).toEqual(['/main-menu'])

  session.isAuthorized = true
  await navigation.replaceAllNamed(home)
  await receiver.handlePendingDeepLink()
  await expect.poll(open).toEqual(['/main-menu'])
})

test('a link waits until the member has done what comes first; what he taps there himself opens', async () => {
  await navigation.replaceAllNamed(home)
  const agreed = navigation.pushForResult(terms)
  await expect.poll(open).toEqual(['/home', '/terms'])
  links.next('/coupons?from=mail')
  links.next('/cards/4711')
  await expect.poll(open).toEqual(['/home', '/terms', '/new-card'])
  await navigation.back()
  await receiver.open('/news')
  expect(open()).toEqual(['/home', '/terms', '/news'])

  await navigation.back()
  navigation.layers().at(-1)!.close(true)
  expect(await agreed).toBe(true)
  await expect.poll(open).toEqual(['/main-menu'])
})

test('a link that takes the place of all asks first where the member has typed something', async () => {
  await navigation.replaceAllNamed(home)
  await navigation.pushNamed(order, { orderId: 8 })
  navigation.layers()[1]!.isTyped = true
  for (const [answer, pages] of [
    [false, ['/home', '/order-details']],
    [true, ['/main-menu']],
  ] as const) {
    const opened = receiver.open('/coupons')
    await expect.poll(open).toEqual(['/home', '/order-details', '/dialogs/question'])
    navigation.layers().at(-1)!.close(answer)
    await opened
    expect(open()).toEqual(pages)
  }
})
