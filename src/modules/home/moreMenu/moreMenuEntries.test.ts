import { beforeEach, expect, test, vi } from 'vitest'
import { CmsConfiguration } from '../../../core/configuration'
import { LauncherService } from '../../../core/device/launcher'
import { NoConnectionException } from '../../../core/errors'
import { NavigationService } from '../../../core/navigation/navigationService'
import { ParametersService } from '../../../core/reference/parametersService'
import { services } from '../../../core/services'
import { CmsPagesRepository } from '../../cms/pages'
import { page } from '../../cms/routes'
import { entryKinds } from './moreMenuEntries'

const opened = vi.fn()
const known = vi.fn<() => Promise<string | null>>()

beforeEach(() => {
  vi.resetAllMocks()
  const register = (key: abstract new (...args: never[]) => unknown, made: object) => services.lazy(key, () => made)
  register(CmsConfiguration, new CmsConfiguration({ documentLinks: { faq: 'FAQ_URL' } }))
  register(CmsPagesRepository, { page: { refreshIfOld: async () => true } })
  register(ParametersService, { known })
  register(LauncherService, { launchUrl: opened })
  register(NavigationService, { pushNamed: opened })
})

const open = () => entryKinds.faq!.open(null, (action) => action()) as Promise<unknown>

test.each([
  ['has an address', 'https://www.ruvo.example/faqs/faq', 'https://www.ruvo.example/faqs/faq', expect.anything()],
  ['has none', null, page, { alias: 'faq' }],
])('a document of the editors opens where it is when it %s', async (_, address, ...target) => {
  known.mockResolvedValue(address)
  await open()
  expect(opened.mock.calls).toEqual([target])
})

test('a document whose address can’t be had says so', async () => {
  known.mockRejectedValue(new NoConnectionException('No connection'))
  await expect(open()).rejects.toThrow(NoConnectionException)
  expect(opened).not.toHaveBeenCalled()
})
