import type { Observable } from 'rxjs'
import { map } from 'rxjs'
import { LauncherService } from '../../../core/device/launcher'
import { NavigationService } from '../../../core/navigation/navigationService'
import type { Route } from '../../../core/navigation/route'
import { services } from '../../../core/services'
import type { TextKey } from '../../../core/translations/texts'
import type { IconName } from '../../../core/ui/pictures/Icon'
import type { Act } from '../../../core/ui/screens/screenModel'
import { tapsAbout } from '../../../core/ui/screens/tapsAbout'
import { askToLogOut } from '../../authorization/askToLogOut'
import { documentAddress } from '../../cms/documents'
import type { CmsNavigationItem } from '../../cms/navigations'
import { contactUs, htmlFile, page } from '../../cms/routes'
import { couponsList } from '../../coupons/routes'
import { customerProfile, customerRecognitionSchemaTier } from '../../customer/routes'
import { invitationsList, referFriend } from '../../invitations/routes'
import { stationFinder } from '../../locations/routes'
import { lotteriesList } from '../../lotteries/routes'
import { MessagesRepository } from '../../messages/messagesRepository'
import { messagesList } from '../../messages/routes'
import { ordersList } from '../../orders/routes'
import { paymentMethodsList } from '../../payments/routes'
import { points } from '../../points/routes'
import { openPendingOrNewRefueling } from '../../refueling/openRefueling'
import { RefuelingRepository } from '../../refueling/refuelingRepository'
import { BasketRepository } from '../../rewards/basket/basketRepository'
import { rewardsBasket } from '../../rewards/routes'
import { surveysList } from '../../surveys/routes'
import { SurveysRepository } from '../../surveys/surveysRepository'
import { transactionsList } from '../../transactions/routes'
import { walkthrough } from '../../walkthrough/routes'
import { tabOf } from '../mainMenuTabs'
import { mainMenu, mainMenuMore, settings } from '../routes'

type Item = CmsNavigationItem | null

export interface EntryKind {
  /** Without one it has only the name that the editors gave it. */
  label?: TextKey
  icon: IconName
  /** Under this name analytics count its taps. */
  name: string
  /** Whom it serves; without it, everybody. */
  for?: 'member' | 'guest'
  /** Only with a loyalty card there is something to it. */
  card?: true
  open: (item: Item, act: Act) => unknown
  /** What analytics learn of the editors' entry; without it, a tap is about the menu. */
  about?: (item: Item) => ReturnType<typeof tapsAbout>
  /** How many things wait behind it. */
  count?: () => Observable<number>
}

const navigation = () => services.get(NavigationService)
const to = (route: Route<void>) => () => navigation().pushNamed(route)

const about =
  (type: string, property = 'alias', otherwise?: string) =>
  (item: Item) =>
    tapsAbout(type, item?.property(property) || otherwise)

/** A document of the editors, at an address of its own or else a page. */
const document = (name: string, alias?: string) => (item: Item, act: Act) => {
  const wanted = alias ?? item?.property('alias')
  if (!wanted) return
  return act(async () => {
    const address = await documentAddress(wanted, { mustBeKnown: true })
    const about = { analyticsName: name, item: { type: name, value: wanted } }
    if (address) await services.get(LauncherService).launchUrl(address, about)
    else await navigation().pushNamed(page, { alias: wanted })
  })
}

/** Whatever the editors can put into the more menu, by their name for it. */
export const entryKinds: Readonly<Record<string, EntryKind>> = {
  page: {
    icon: 'cms/menu_page',
    name: 'more_menu_page_item',
    about: about('More menu page'),
    open(item) {
      const alias = item?.property('alias')
      if (alias) return navigation().pushNamed(page, { alias })
    },
  },
  html_file: {
    icon: 'cms/menu_page',
    name: 'more_menu_html_file_item',
    about: about('More menu html file'),
    open(item) {
      const fileId = item?.property('alias')
      if (fileId) return navigation().pushNamed(htmlFile, { fileId, title: item?.name ?? '' })
    },
  },
  'program-information': {
    icon: 'ext/menu_program_information',
    name: 'more_menu_program_information_item',
    about: about('More menu program information'),
    open: document('More menu program information'),
  },
  'products-information': {
    icon: 'ext/menu_product_information',
    name: 'more_menu_products_information_item',
    about: about('More menu products information'),
    open: document('More menu products information'),
  },
  url: {
    icon: 'cms/menu_page',
    name: 'more_menu_url_item',
    about: about('More menu url', 'url'),
    open(item) {
      const url = item?.property('url') ?? ''
      const allowInAppBrowser = item?.property('internalBrowser') !== 'false'
      if (URL.canParse(url))
        return services
          .get(LauncherService)
          .launchUrl(url, { allowInAppBrowser, screen: { screenName: mainMenuMore.path } })
    },
  },
  faq: {
    label: 'ext.cms.more_menu.faq',
    icon: 'cms/menu_faq',
    name: 'more_menu_faq_item',
    about: about('More menu faq', 'alias', 'faq'),
    open: document('More menu faq', 'faq'),
  },
  profile: {
    label: 'customer.more_menu.profile',
    icon: 'customer/menu_profile',
    name: 'more_menu_profile_item',
    open: to(customerProfile),
  },
  logout: {
    label: 'customer.more_menu.logout',
    icon: 'customer/menu_logout',
    name: 'more_menu_logout_item',
    for: 'member',
    open: (_, act) => askToLogOut(act),
  },
  settings: {
    label: 'core.more_menu.settings',
    icon: 'core/menu_settings',
    name: 'more_menu_settings_item',
    open: to(settings),
  },
  rewards_basket: {
    label: 'rewards.more_menu.basket',
    icon: 'rewards/menu_basket',
    name: 'more_menu_rewards_basket_item',
    open: to(rewardsBasket),
    count: () => services.get(BasketRepository).watchBasketCount(),
  },
  refueling: {
    label: 'ext.refueling.more_menu.refueling',
    icon: 'refueling/menu_refueling',
    name: 'more_menu_refueling_item',
    open: (_, act) => act(openPendingOrNewRefueling),
    count: () =>
      services
        .get(RefuelingRepository)
        .watchPendingRefueling()
        .pipe(map((pending) => (pending ? 1 : 0))),
  },
  messages: {
    label: 'ext.messages.more_menu.messages',
    icon: 'messages/menu_messages',
    name: 'more_menu_messages_item',
    open: to(messagesList),
    count: () => services.get(MessagesRepository).watchUnreadCount(),
  },
  transactions: {
    label: 'ext.transactions.more_menu.transactions',
    icon: 'transactions/menu_transactions',
    name: 'more_menu_transactions_item',
    open: to(transactionsList),
  },
  points: {
    label: 'points.more_menu.points',
    icon: 'points/menu_points',
    name: 'more_menu_points_item',
    open: to(points),
  },
  payment_methods: {
    label: 'payments.more_menu.methods',
    icon: 'payments/menu_methods',
    name: 'more_menu_payment_methods_item',
    open: to(paymentMethodsList),
  },
  orders: {
    label: 'orders.more_menu.orders',
    icon: 'orders/menu_orders',
    name: 'more_menu_orders_item',
    open: to(ordersList),
  },
  lotteries: {
    label: 'lotteries.more_menu.lotteries',
    icon: 'lotteries/menu_lotteries',
    name: 'more_menu_lotteries_item',
    open: to(lotteriesList),
  },
  invitations: {
    label: 'invitations.more_menu.invitations',
    icon: 'invitations/menu_invitations',
    name: 'more_menu_invitations_item',
    open: to(invitationsList),
  },
  refer_friend: {
    label: 'ext.invitations.more_menu.refer_friend',
    icon: 'invitations/menu_refer_friend',
    name: 'more_menu_refer_friend_item',
    card: true,
    open: to(referFriend),
  },
  surveys: {
    label: 'ext.surveys.more_menu.surveys',
    icon: 'surveys/menu_surveys',
    name: 'more_menu_surveys_item',
    open: to(surveysList),
    count: () =>
      services
        .get(SurveysRepository)
        .watchUnfilled()
        .pipe(map(({ length }) => length)),
  },
  locations: {
    label: 'ext.locations.main_menu.locations',
    icon: 'ext/menu_locations',
    name: 'more_menu_station_item',
    open: to(stationFinder),
  },
  coupons: {
    label: 'coupons.more_menu.coupons',
    icon: 'ext/menu_coupons',
    name: 'more_menu_coupons_item',
    open: () => navigation().replaceAllNamed(mainMenu, tabOf(couponsList)),
  },
  about: {
    label: 'cms.more_menu.about',
    icon: 'cms/menu_about',
    name: 'more_menu_about_item',
    open: () => navigation().pushNamed(page, { alias: 'about' }),
  },
  contact: {
    label: 'ext.cms.more_menu.contact',
    icon: 'core/menu_contact',
    name: 'more_menu_contact_item',
    open: to(contactUs),
  },
  recognition_schema: {
    label: 'customer.more_menu.recognition_schema',
    icon: 'customer/menu_recognition_schema',
    name: 'more_menu_recognition_schema_item',
    open: to(customerRecognitionSchemaTier),
  },
  walkthrough: {
    label: 'walkthrough.more_menu.walkthrough',
    icon: 'walkthrough/menu_walkthrough',
    name: 'more_menu_walkthrough_item',
    for: 'guest',
    open: () => navigation().openPage({ route: walkthrough, place: 'alone', transition: 'none' }),
  },
}
