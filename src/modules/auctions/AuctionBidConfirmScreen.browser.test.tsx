import '../../core/ui/theme/base.css'
import { createRoot, type Root } from 'react-dom/client'
import { BehaviorSubject, of } from 'rxjs'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { ScreenView } from '../../core/ui/screens/ScreenView'
import { CustomerService } from '../customer/customerService'
import { AuctionBidConfirmScreen } from './AuctionBidConfirmScreen'
import { Auction } from './auction'
import { AuctionsRepository } from './auctionsRepository'
import { auctionBid, auctionBidConfirm, auctionBidSuccess } from './routes'

const auction = (currentMaxBid: number, winnerCustomerId: number, endDate?: Date) =>
  new Auction({ code: 'BIKE', bidStep: 100, currentMaxBid, winnerCustomerId, endDate, detailsLoaded: true })
const stored = new BehaviorSubject(auction(1700, 8))
const placeBid = vi.fn()
const navigation = { prepare: vi.fn(), popThrough: vi.fn(), showSheet: vi.fn(async () => undefined) }
const confirm = page.getByRole('button', { name: 'Gebot bestätigen' })
let root: Root

beforeEach(() => {
  vi.clearAllMocks()
  stored.next(auction(1700, 8))
  services.lazy(VyrAuthorizationService, () => ({ isAuthorized: true }) as VyrAuthorizationService)
  services.lazy(NavigationService, () => navigation as never)
  services.lazy(CustomerService, () => ({ watchCustomer: () => of({ id: 7 }) }) as never)
  services.lazy(AuctionsRepository, () => ({ watchAuction: () => stored, placeBid }) as never)
  root = createRoot(document.body.appendChild(document.createElement('main')))
  root.render(
    <ScreenView
      screen={AuctionBidConfirmScreen as never}
      route={auctionBidConfirm}
      args={{ auctionCode: 'BIKE', points: 1800 }}
      close={() => {}}
      canGoBack
    />,
  )
})
afterEach(() => root.unmount())

test.each([
  ['another member bids as much', auction(1800, 8), 'Sie wurden überboten!'],
  ['the bid is booked already', auction(1800, 7), 'Ihr Angebot ist das höchste!'],
  ['the auction ends', auction(1700, 8, new Date(0)), 'Auktion ist beendet.'],
])('while the member reads, %s: he can no longer confirm', async (_, now, text) => {
  await expect.element(confirm).toBeEnabled()
  stored.next(now)
  await expect.element(page.getByText(text)).toBeVisible()
  await expect.element(confirm).toBeDisabled()
})

test('only a bid that is placed leads on', async () => {
  placeBid.mockRejectedValueOnce(new Error('Zu wenig Punkte'))
  await confirm.click()
  await expect.poll(() => navigation.showSheet.mock.calls.length).toBe(1)
  expect(navigation.popThrough).not.toHaveBeenCalled()
  await expect.element(confirm).toBeEnabled()
  await confirm.click()
  await expect.poll(() => navigation.showSheet.mock.lastCall).toEqual([auctionBidSuccess, { auctionCode: 'BIKE' }])
  expect(navigation.popThrough).toHaveBeenCalledWith(auctionBid)
  expect(placeBid.mock.calls).toEqual([
    ['BIKE', 1800],
    ['BIKE', 1800],
  ])
})
