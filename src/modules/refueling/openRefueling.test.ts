import { of } from 'rxjs'
import { beforeEach, expect, test } from 'vitest'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { openPendingOrNewRefueling } from './openRefueling'
import { PendingRefueling } from './pendingRefueling'
import { RefuelingInitScreenModel } from './RefuelingInitScreen'
import { RefuelingRepository } from './refuelingRepository'

let opened: [string, unknown?][]
const session = { isAuthorized: true }
let pending: PendingRefueling | null
let station: object | null
let pages: string[]

beforeEach(() => {
  opened = []
  session.isAuthorized = true
  pending = null
  station = { code: 'ST-7', mobileTerminalId: 'T-1' }
  const open = async ({ name }: { name: string }, args: unknown) => void opened.push([name, args])
  const navigation = {
    pushNamed: open,
    showSheet: open,
    openPage: ({ route, args }: { route: { name: string }; args: unknown }) => open(route, args),
    prepare: () => undefined,
    pushForResult: async () => station ?? undefined,
    layers: () => pages.map((name) => ({ route: { name } })),
  }
  services.lazy(NavigationService, () => navigation as unknown as NavigationService)
  services.lazy(VyrAuthorizationService, () => session as VyrAuthorizationService)
  const refuelings = { watchPendingRefueling: () => of(pending), watchSettings: () => of({}) }
  services.lazy(RefuelingRepository, () => refuelings as unknown as RefuelingRepository)
})

test.each<[string, () => void, [string, unknown?][]]>([
  [
    'the set-up at the station that was found',
    () => {},
    [['refuelingAtPumpSetup', { locationCode: 'ST-7', terminalCode: 'T-1' }]],
  ],
  [
    'the refuelling that runs, and no second one',
    () => {
      pending = new PendingRefueling({ transactionId: 42 })
    },
    [['refuelingAtPumpStatus', { mobileTransactionId: 42, startedFromSetup: false }]],
  ],
  [
    'the choice between pump and till, while a purchase there isn’t paid',
    () => {
      pending = new PendingRefueling({ transactionId: 42, type: 'INDOOR', status: 'INITIAL' })
    },
    [['refuelingInit', undefined]],
  ],
  [
    'what becomes of his payment at the till',
    () => {
      pending = new PendingRefueling({ transactionId: 42, type: 'INDOOR', status: 'PENDING' })
    },
    [['refuelingIndoorStatus', { mobileTransactionId: 42, startedFromSetup: false }]],
  ],
  [
    'nothing, at a station without a code',
    () => {
      station = { code: null }
    },
    [],
  ],
  [
    'nothing, when no station was found',
    () => {
      station = null
    },
    [],
  ],
])('refuelling leads a member to %s', async (_, prepare, expected) => {
  prepare()
  await openPendingOrNewRefueling()
  await new Promise((resolve) => setTimeout(resolve))
  expect(opened).toEqual(expected)
})

test('a guest is asked in', async () => {
  session.isAuthorized = false
  pending = new PendingRefueling({ transactionId: 42 })
  await openPendingOrNewRefueling()
  expect(opened.map(([name]) => name)).toEqual(['guestOptions'])
})

test.each([
  ['over the choice of pump or till', ['refuelingInit'], ['refuelingIndoorSetup']],
  ['not over the pump that he has chosen, after a reload', ['refuelingInit', 'refuelingAtPumpSetup'], []],
])('what he hasn’t paid at the till comes %s', async (_, open, expected) => {
  pages = open
  pending = new PendingRefueling({ transactionId: 42, type: 'INDOOR', status: 'INITIAL' })
  await new RefuelingInitScreenModel().load()
  expect(opened.map(([name]) => name)).toEqual(expected)
})
