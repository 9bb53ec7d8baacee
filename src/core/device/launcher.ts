import { type AnalyticsItem, AnalyticsService, latestTap, type ScreenAnalyticsInfo } from '../analytics'
import { services } from '../services'
import { guarded } from './guarded'
import { OwnLinks, urlWithoutQuery } from './links'
import { logger } from './logger'
import { ignoreMissing, Phone } from './phone'
import { keepPhoneCharacters } from './phoneNumber'
import type { Position } from './positions'

const log = logger('LauncherService')

interface LaunchOptions {
  /** false: a web page opens in the member's own browser. */
  allowInAppBrowser?: boolean
  /** A link of the app opens its screen instead. */
  tryDeepLinkFirst?: boolean
  /** Leaves no cookies behind: for partners' login pages. */
  privateMode?: boolean
  analyticsName?: string
  screen?: ScreenAnalyticsInfo
  item?: AnalyticsItem
}

const web = ['http:', 'https:']
// Links come from outside too: a "javascript:" or "data:" one would run inside the app.
const outside = ['mailto:', 'tel:', 'sms:', 'geo:', 'market:', 'appmarket:', 'itms-apps:', 'itms-appss:']
const analyticsId = 'vyr_analytics_id'
const privateBrowser = 'com.quorvan.private_browser.plugin'
const failed = { answer: false }

/** The way to a place by car, in each app that knows ways, the best first. */
const mapApps = [
  'google.navigation:q={place}',
  'comgooglemaps://?daddr={place}&directionsmode=driving',
  'maps://?daddr={place}&dirflg=d',
  'petalmaps://route?daddr={place}&type=drive',
  'geo:{place}?q={place}({title})',
]
/** Where there is none, and in a browser: the phone may have an app for it. */
const mapPage = 'https://www.google.com/maps/dir/?api=1&destination={place}&travelmode=driving'

/** Opens what the app doesn't show itself. Answers whether something opened; never fails. */
export class LauncherService {
  static readonly standard = () => new LauncherService(services.get(Phone))

  readonly #phone: Phone
  constructor(phone: Phone) {
    this.#phone = phone
  }

  launchUrl(link: string | URL, options: LaunchOptions = {}) {
    const named = `Launch url "${urlWithoutQuery(String(link))}"`
    const { about } = latestTap
    const launch = async () => {
      const { tryDeepLinkFirst = true } = options
      if (tryDeepLinkFirst && (await services.find(OwnLinks)?.open(String(link)))) return true
      const url = new URL(link)
      const name = options.analyticsName ?? url.searchParams.get(analyticsId)
      // Only then: a change of one parameter writes all of them anew.
      if (url.searchParams.has(analyticsId)) url.searchParams.delete(analyticsId)
      const result = await this.#open(url, options, named)
      const { item, screen } = options.item || options.screen ? options : about
      if (result && name) services.find(AnalyticsService)?.logClick({ name, item, screen })
      log.fine(`${named} result: ${result}`)
      return result
    }
    return guarded(log, `${named} error`, launch, failed)
  }

  async #open({ protocol, href }: URL, { allowInAppBrowser = true, privateMode }: LaunchOptions, named: string) {
    if (!web.includes(protocol)) return outside.includes(protocol) && this.#phone.openOutside(href)
    if (!allowInAppBrowser) return this.#phone.openOutside(href)
    if (privateMode) {
      try {
        return (await this.#phone.invoke<boolean>(privateBrowser, 'openUrl', { url: href })) ?? false
      } catch (error) {
        log.severe(`${named} in private mode error`, error)
        log.fine(`Falling back to normal launch for url ${named.slice('Launch url '.length)}`)
      }
    }
    return this.#phone.openInAppBrowser(href)
  }

  /** Where the member allows what he has refused before. */
  openAppSettings() {
    return guarded(log, 'Open app settings error', () => this.#phone.openAppSettings(), failed)
  }

  /** Shows the way there in an app for that. */
  launchNavigation({ latitude, longitude }: Position, title: string) {
    const named = `Launch map with navigation for (${latitude}, ${longitude})`
    const launch = async () => {
      if (!(Math.abs(latitude) <= 90 && Math.abs(longitude) <= 180)) throw new RangeError('No such place')
      const links = [...mapApps, mapPage].map((link) =>
        link.replaceAll('{place}', `${latitude},${longitude}`).replace('{title}', encodeURIComponent(title)),
      )
      let chosen = links.at(-1)!
      for (const link of links)
        if (await this.#phone.canOpen(link)) {
          chosen = link
          break
        }
      const result = await this.#phone.openOutside(chosen)
      log.fine(`${named} and type ${chosen.split(':', 1)[0]} result: ${result}`)
      return result
    }
    return guarded(log, `${named} error`, launch, failed)
  }

  closeInAppBrowser() {
    const close = async () => {
      await this.#phone.closeInAppBrowser()
      await this.#phone.invoke(privateBrowser, 'closeUrl').catch(ignoreMissing)
      log.fine('Closed in-app browser')
    }
    return guarded(log, 'Close internal browser error', close, { answer: undefined })
  }

  /** A file from outside goes to another app or to the member's files: opened here, it could act as him. */
  launchFile(file: File) {
    const open = async () => {
      const result = await this.#phone.openFile(file)
      log.fine(`Launch file "${file.name}" result: ${result ? 'done' : 'error'}`)
      return result
    }
    return guarded(log, `Launch file "${file.name}" error`, open, failed)
  }

  launchPhoneCall(number: string) {
    const call = async () => {
      const result = await this.#phone.openOutside(`tel:${keepPhoneCharacters(number)}`)
      log.fine(`Launch phone call to "${number}" result: ${result}`)
      return result
    }
    return guarded(log, `Launch phone call to "${number}" error`, call, failed)
  }
}
