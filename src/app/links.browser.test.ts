import { of } from 'rxjs'
import { beforeEach, expect, test } from 'vitest'
import { WebLinksConfig } from '../core/configuration'
import { LauncherService } from '../core/device/launcher'
import { type Preferences, PreferencesService } from '../core/device/storage'
import { DeepLinksHandlerService } from '../core/navigation/deepLinksHandlerService'
import { services } from '../core/services'
import { VyrAuthorizationService } from '../core/session'
import { CustomerService } from '../modules/customer/customerService'
import { notePartnerPageOpened } from '../modules/identifiers/partnerReturn'
import { PendingRefueling } from '../modules/refueling/pendingRefueling'
import { RefuelingRepository } from '../modules/refueling/refuelingRepository'
import { moduleList } from './modules'

const links = moduleList('brand').flatMap((module) => module.links ?? [])
const session = { isAuthorized: false }
const card = { identifierNumber: '4711' as string | null }
const stored = new Map<string, unknown>()

beforeEach(() => {
  services.lazy(VyrAuthorizationService, () => session as VyrAuthorizationService)
  services.lazy(WebLinksConfig, () => new WebLinksConfig({ ownWebBaseUrls: ['https://www.ruvo.example/de'] }))
  services.lazy(CustomerService, () => ({ watchCustomer: () => of(card) }) as unknown as CustomerService)
  services.lazy(LauncherService, () => ({ closeInAppBrowser: async () => {} }) as LauncherService)
  services.lazy(
    PreferencesService,
    () =>
      ({
        get: async (key: keyof Preferences) => stored.get(key) ?? null,
        set: async (key: keyof Preferences, value: unknown) => void stored.set(key, value),
      }) as unknown as PreferencesService,
  )
})

async function opened(link: string, isAuthorized = true) {
  session.isAuthorized = isAuthorized
  const target = await new DeepLinksHandlerService(links).resolve(link)
  return target === null || target === 'log in' ? target : [target.opens.path, target.args]
}
const username = encodeURIComponent(btoa(String.fromCharCode(...new TextEncoder().encode('jörg@example.com'))))

test.each<[link: string, path: string, args?: unknown]>([
  ['/rewards/auctions/A1', '/auction-details', { auctionCode: 'A1' }],
  ['/benefits', '/benefits'],
  ['/pages/about%20us', '/page', { alias: 'about us' }],
  ['/html-files/terms', '/html-file', { fileId: 'terms', title: '' }],
  ['/html-files/terms?title=AGB', '/html-file', { fileId: 'terms', title: 'AGB' }],
  ['/faqs/fuel', '/faq', { alias: 'fuel' }],
  ['/settings', '/settings'],
  ['/consents', '/consents'],
  ['/home', '/main-menu-home'],
  ['/coupons-and-vouchers', '/coupons-list'],
  ['/coupons-and-vouchers/12', '/coupon-details', { couponId: 12 }],
  ['/member-profile', '/customer-profile'],
  ['/points', '/points'],
  ['/invitations/invitations', '/invitations-list'],
  ['/partners/locations', '/main-menu-locations'],
  ['/partners/locations/5', '/bottom-sheets/location-details', { locationId: 5, openExpanded: true }],
  ['/lotteries', '/lotteries-list'],
  ['/lotteries/L1', '/lottery-details', { code: 'L1' }],
  ['/messages', '/messages-list'],
  ['/messages/3', '/message-details', { messageId: 3 }],
  ['/offers', '/offers-list'],
  ['/offers/O1', '/offer-details', { offerCode: 'O1' }],
  ['/orders', '/orders-list'],
  ['/orders/9', '/order-details', { orderId: 9 }],
  ['/payment-methods', '/payment-methods-list'],
  ['/payment-methods/pm_1', '/payment-method-details', { methodId: 'pm_1' }],
  ['/refueling', '/refueling-init'],
  ['/rewards/catalog', '/main-menu-rewards'],
  ['/rewards/catalog/R1', '/reward-details', { rewardCode: 'R1' }],
  ['/basket', '/rewards-basket'],
  ['/stamps', '/stamps-list'],
  ['/stamps/S1', '/stamp-details', { code: 'S1' }],
  ['/surveys/unfilled', '/surveys-list'],
  ['/surveys/unfilled/Q1', '/survey-fill', { surveyCode: 'Q1' }],
  ['/transactions?customerId=x', '/transactions-list', { customerId: undefined }],
  ['/transactions?customerId=8', '/transactions-list', { customerId: 8 }],
  ['/transactions/44', '/transaction-details', { transactionId: 44 }],
  [
    `/resetpassword?code=1&username=${username}&ismigrated=true`,
    '/authorization-forgot-password-set',
    { code: '1', username: 'jörg@example.com', isMigrated: true },
  ],
  [
    `/confirmsignup?code=1&username=${username}`,
    '/authorization-email-confirmation',
    { code: '1', username: 'jörg@example.com' },
  ],
])('%s opens %s for members and guests', async (link, path, args) => {
  expect(await opened(link)).toEqual([path, args])
  expect(await opened(link, false)).toEqual([path, args])
})

const sent = { promoterIdentifierNo: undefined, promotionCode: 'P', invitationToken: undefined }
test.each<[link: string, member: unknown, guest: unknown]>([
  ['/login', null, ['/authorization', undefined]],
  ['/enrollment?promotionCode=P', null, ['/bottom-sheets/registration-options', sent]],
  ['/enrollment/quick?promotionCode=P', null, ['/registration-init', { quick: true, ...sent }]],
  ['/enrollment/full?promotionCode=P', null, ['/registration-init', { quick: false, ...sent }]],
  ['/cards', ['/bottom-sheets/identifiers', undefined], 'log in'],
  ['/external-offers', ['/ext-main-menu-external-offers', undefined], 'log in'],
  ['/external-offers/E1', ['/ext-external-offer-details', { offerCode: 'E1' }], 'log in'],
  ['/cards', ['/bottom-sheets/identifiers', undefined], 'log in'],
  ['/cards/add/return?code=4', ['/ext-identifier-add', { code: '4' }], 'log in'],
])('%s depends on who follows it', async (link, member, guest) => {
  await notePartnerPageOpened()
  expect(await opened(link, false)).toEqual(guest)
  expect(await opened(link)).toEqual(member)
})

test.each([
  '/nothing',
  '/coupons-and-vouchers/abc',
  '/orders/9/items',
  '/Settings',
  '/reset-password?p=1',
  '/resetpassword?code=1&username=%C3',
  '/cards/add/return',
  '//elsewhere.example/settings',
  'https://www.ruvo.example.elsewhere.example/settings',
  'javascript:alert(1)',
])('%s opens nothing', async (link) => {
  expect(await opened(link)).toBeNull()
})

test('the way back from a bank’s page opens nothing: the payment that is noted goes on by itself', async () => {
  stored.set('PaymentsActionKey', '{}')
  expect(await opened('/payments/return')).toBeNull()
  expect(stored.get('PaymentsActionKey')).toBe('{}')
})

test('a link to refuelling leads a member back to the one that runs', async () => {
  const watchPendingRefueling = () => of(new PendingRefueling({ transactionId: 42 }))
  services.lazy(RefuelingRepository, () => ({ watchPendingRefueling }) as unknown as RefuelingRepository)
  expect(await opened('/refueling')).toMatchObject(['/refueling-at-pump-status', { mobileTransactionId: 42 }])
  expect(await opened('/refueling', false)).toEqual(['/refueling-init', undefined])
})

test('offers of partners are for members with a card', async () => {
  card.identifierNumber = null
  expect(await opened('/external-offers')).toBeNull()
  card.identifierNumber = '4711'
})

test('links of the app are those to its own sites and its own scheme', async () => {
  expect(await opened('https://www.ruvo.example/settings')).toEqual(['/settings', undefined])
  expect(await opened('ruvoextras://open/settings')).toEqual(['/settings', undefined])
})

test('two deliveries at the same moment open once; a link that opened nothing is tried anew', async () => {
  const resolver = new DeepLinksHandlerService(links)
  session.isAuthorized = true
  const both = await Promise.all([resolver.resolve('/settings'), resolver.resolve('/settings')])
  expect(both.filter((target) => target !== null)).toHaveLength(1)

  expect(await resolver.resolve('/login')).toBeNull()
  session.isAuthorized = false
  expect(await resolver.resolve('/login')).not.toBeNull()
})
