interface Item {
  url: string
  name?: string
  order: number
  publish: boolean
  groupStyle?: { styles: { param: string; value: string }[] }
  childNavigationItem?: Item[]
}
type Entry = Omit<Item, 'order'>

const item = (url: string, name?: string, properties: Record<string, string> = {}, children?: Entry[]): Entry => ({
  url,
  name,
  publish: true,
  groupStyle: { styles: Object.entries(properties).map(([param, value]) => ({ param, value })) },
  childNavigationItem: children && inOrder(children),
})
const draft = (entry: Entry): Entry => ({ ...entry, publish: false })
const inOrder = (entries: Entry[]): Item[] => entries.map((entry, at) => ({ ...entry, order: at + 1 }))
const navigation = (name: string, ...entries: Entry[]) => ({ name, navigationItems: inOrder(entries) })

const picture = (id: string) => `{origin}/ccms-api/attachments/download/${id}`

/** What the home screen and the menus show, by alias. */
export const navigations: Record<string, ReturnType<typeof navigation>> = {
  home: navigation(
    'Startseite',
    item('connectivity'),
    item('update'),
    item('recognition', 'Mein Status', { code: 'BONUS_LITRES', alias: 'program-information' }),
    item('refueling', 'Tanken und bezahlen'),
    item('stations', 'Stationen in der Nähe'),
    item('coupons', 'Coupons'),
    item('external_offers', 'Angebote'),
    item('carousel', 'Aktuelles', { alias: 'home' }),
    item('stamps', 'Sammelpässe'),
    item('lotteries', 'Verlosungen'),
    item('progress_tracker', 'Dein Fortschritt', {
      code: 'STATUS_LITRES',
      link: '{web}/pages/program-information',
    }),
    item('shortcuts', 'Schnellzugriff', { alias: 'shortcuts' }),
    item('rewards', 'Prämien'),
    item('transactions', 'Letzte Käufe'),
    item('surveys', 'Umfragen'),
    item('offers', 'Aktionen'),
    item('profile_completion', 'Profil vervollständigen'),
    // Made for a newer app: this one doesn't know it.
    item('weather', 'Reisewetter'),
    draft(item('carousel', 'Sommer', { alias: 'summer' })),
  ),
  home_guest: navigation(
    'Startseite',
    item('connectivity'),
    item('update'),
    item('carousel', undefined, { alias: 'home' }),
    item('stations'),
    item('offers'),
    item('lotteries'),
  ),
  more_menu: navigation(
    'Mehr',
    item('recognition', 'Mein Status', { code: 'BONUS_LITRES' }),
    item('account', 'Konto', { expanded: 'true' }, [
      item('profile', 'Mein Konto'),
      item('messages', 'Nachrichten'),
      item('points'),
      item('url', 'Prämien', { url: '{web}/rewards/catalog', image: picture('menu-rewards') }),
      item('transactions'),
      item('payment_methods'),
      item('refueling'),
      item('orders'),
      item('rewards_basket'),
      item('recognition_schema'),
    ]),
    item('community', 'Gemeinsam', { expanded: 'false' }, [
      item('refer_friend'),
      item('invitations'),
      item('surveys'),
      item('lotteries'),
    ]),
    item('help', 'Hilfe', {}, [
      item('faq'),
      item('contact'),
      item('about'),
      item('program-information', 'So funktioniert’s', { alias: 'program-information' }),
      item('products-information', 'Unsere Kraftstoffe', { alias: 'products-information' }),
      item('page', 'Teilnahmebedingungen', { alias: 'terms' }),
      item('html_file', 'Barrierefreiheit', { alias: 'accessibility' }),
      item('url', 'ruvo.example', {
        url: 'https://www.ruvo.example',
        internalBrowser: 'false',
        image: picture('menu-web'),
      }),
      draft(item('page', 'Impressum', { alias: 'imprint' })),
    ]),
    item('settings', 'Einstellungen'),
    item('logout'),
  ),
  more_menu_guest: navigation(
    'Mehr',
    item('locations'),
    item('faq'),
    item('contact'),
    item('settings'),
    item('walkthrough'),
  ),
  shortcuts: navigation(
    'Schnellzugriff',
    item('till', 'An der Kasse bezahlen', { image: picture('shortcut-till'), link: '{web}/refueling' }),
    item('coupons', 'Coupons', { image: picture('shortcut-coupons'), link: '{web}/coupons-and-vouchers' }),
    item('offers', 'Aktionen', { image: picture('shortcut-offers'), link: '{web}/offers' }),
    item('benefits', 'Vorteile', { image: picture('shortcut-benefits'), link: '{web}/benefits' }),
    item('friends', 'Freunde werben', { image: picture('shortcut-friends'), link: '{web}/invitations/invitations' }),
  ),
}
