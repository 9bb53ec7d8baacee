import { beforeEach, expect, test, vi } from 'vitest'
import { AnalyticsService, latestTap } from '../analytics'
import { services } from '../services'
import { LauncherService } from './launcher'
import { OwnLinks } from './links'
import { addLogOutput, setLogLevel } from './logger'
import { MissingPluginException, type Phone } from './phone'

const opened: string[] = []
const opens = (where: string) => async (url: string) => opened.push(`${where} ${url}`) > 0
const phone = {
  openInAppBrowser: opens('in-app'),
  invoke: vi.fn((_channel: string, _method: string, { url }: { url: string }) => opens('private')(url)),
  openOutside: opens('outside'),
  canOpen: async (_: string) => false,
}
const launcher = new LauncherService(phone as unknown as Phone)
const logClick = vi.fn()
services.lazy(OwnLinks, () => ({ open: async (link) => link === '/points' }))
services.lazy(AnalyticsService, () => ({ logClick, logError: async () => {} }) as unknown as AnalyticsService)

beforeEach(() => {
  opened.length = 0
  logClick.mockClear()
})

test.each([
  ['https://a.de/x', {}, 'in-app https://a.de/x'],
  ['https://a.de/x', { allowInAppBrowser: false }, 'outside https://a.de/x'],
  ['https://a.de/x', { privateMode: true }, 'private https://a.de/x'],
  ['https://a.de/x', { privateMode: true, allowInAppBrowser: false }, 'outside https://a.de/x'],
  ['mailto:a@a.de', {}, 'outside mailto:a@a.de'],
  ['market://details?id=a', {}, 'outside market://details?id=a'],
  ['/points', {}, null],
])('%s %o: %s', async (link, options, where) => {
  expect(await launcher.launchUrl(link, options)).toBe(true)
  expect(opened).toEqual(where ? [where] : [])
})

test.each(['javascript:alert(1)', 'JavaScript:alert(1)', 'data:text/html,x', 'file:///etc/hosts', 'intent://x', 'x y'])(
  '%s opens nowhere',
  async (link) => {
    expect(await launcher.launchUrl(link)).toBe(false)
    expect(opened).toEqual([])
  },
)

test.each([
  ['the best of the apps that are there', ['maps:', 'geo:'], 'maps://?daddr=50.9,7&dirflg=d'],
  ['the map’s page where nobody says which are', [], 'https://www.google.com/maps/dir/?api=1&destination=50.9,7&'],
])('the way to a station shows in %s', async (_, installed, link) => {
  phone.canOpen = async (url: string) => installed.some((start) => url.startsWith(start))
  expect(await launcher.launchNavigation({ latitude: 50.9, longitude: 7 }, 'Ruvo Köln-Porz')).toBe(true)
  expect(opened).toEqual([expect.stringContaining(`outside ${link}`)])
  expect(await launcher.launchNavigation({ latitude: 91, longitude: 7 }, '')).toBe(false)
})

test('a link that names its click is opened without that name, and counted when it opened', async () => {
  const item = { type: 'Message', value: 7003 }
  latestTap.about = { item }
  await launcher.launchUrl('https://a.de/?a=1&vyr_analytics_id=banner&b=2')
  expect(opened).toEqual(['in-app https://a.de/?a=1&b=2'])
  expect(logClick).toHaveBeenCalledWith({ name: 'banner', item })
  await launcher.launchUrl('javascript:alert(1)', { analyticsName: 'banner' })
  expect(logClick).toHaveBeenCalledTimes(1)
})

test('without a private browser a login page opens in the other one, and its codes stay out of the log', async () => {
  const lines: string[] = []
  setLogLevel('fine')
  const stop = addLogOutput(({ text }) => lines.push(text))
  phone.invoke.mockRejectedValueOnce(new MissingPluginException('Not there'))
  expect(await launcher.launchUrl('https://a.de/login?code=secret#token', { privateMode: true })).toBe(true)
  stop()
  expect(opened).toEqual(['in-app https://a.de/login?code=secret#token'])
  expect(lines).toContain('Falling back to normal launch for url "https://a.de/login"')
  expect(lines.join()).not.toMatch(/secret|token/)
})

test.each([
  ['+49 (0) 171-234', '+49171234'],
  ['0171 / 234', '0171234'],
  ['(0) 171 234', '0171234'],
])('%s is dialled as %s', async (number, dialled) => {
  await launcher.launchPhoneCall(number)
  expect(opened).toEqual([`outside tel:${dialled}`])
})
