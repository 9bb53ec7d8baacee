import { formatPoints } from '../../core/format/points'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { Card } from '../../core/ui/Card'
import { LabelRow } from '../../core/ui/lists/LabelRow'
import { defineScreen } from '../../core/ui/screens/screen'
import type { Close } from '../../core/ui/screens/sheet'
import type { Customer } from '../customer/customer'
import { CustomerService } from '../customer/customerService'
import styles from './AuctionBidConfirmScreen.module.css'
import { AuctionTimeLeft } from './AuctionTimeLeft'
import { AuctionScreenModel } from './auctionScreenModel'
import { AuctionsRepository } from './auctionsRepository'
import { PositionBanner } from './PositionBanner'
import { auctionBid, auctionBidSuccess } from './routes'
import { minimumBid } from './standing'
import { useAuctionStatus } from './useAuctionStatus'

interface AuctionBidConfirmArguments {
  auctionCode: string
  points: number
}

export class AuctionBidConfirmScreenModel extends AuctionScreenModel {
  readonly points: number
  readonly cancel: Close<void>
  customer: Customer | null = null

  constructor(args: AuctionBidConfirmArguments, close: Close<void>) {
    super(args)
    this.points = args.points
    this.cancel = close
  }

  /** Another bid is already as high: one more of this height would be refused, or is the member's own. */
  get isPassed() {
    return this.points < minimumBid(this.auction!)
  }

  override load() {
    this.watchWith(services.get(CustomerService).watchCustomer(), (customer) => {
      this.customer = customer
    })
    // What became of the bid must show whatever the network is like then.
    services.get(NavigationService).prepare(auctionBidSuccess)
  }

  /** Whoever leaves now wouldn't learn whether he has bid. */
  override mayLeave() {
    return !this.actionInProgress
  }

  /** To the auction, which tells whether the bid counts. */
  protected override leadAway() {
    services.get(NavigationService).popThrough(auctionBid)
  }

  async confirm() {
    if (!(await this.act(() => services.get(AuctionsRepository).placeBid(this.code, this.points)))) return
    const navigation = services.get(NavigationService)
    navigation.popThrough(auctionBid)
    // The pages go first.
    await new Promise((resolve) => setTimeout(resolve, 300))
    navigation.showSheet(auctionBidSuccess, { auctionCode: this.code })
  }
}

function AuctionBidConfirm({ model }: { model: AuctionBidConfirmScreenModel }) {
  const auction = model.auction!
  const status = useAuctionStatus(auction)
  return (
    <div className={styles.page}>
      <h2>{t('auctions.bid.confirm.header')}</h2>
      <Card>
        <LabelRow label={t('auctions.bid.confirm.auction')} value={auction.name ?? ''} />
        <LabelRow label={t('auctions.bid.confirm.bid')} value={formatPoints(model.points)} />
      </Card>
      {status !== 'started' ? (
        <AuctionTimeLeft auction={auction} />
      ) : model.isPassed ? (
        <PositionBanner position={auction.winnerCustomerId === model.customer!.id ? 'highest' : 'outbid'} />
      ) : (
        <p>{t('auctions.bid.confirm.message')}</p>
      )}
    </div>
  )
}

function ConfirmPanel({ model }: { model: AuctionBidConfirmScreenModel }) {
  const status = useAuctionStatus(model.auction!)
  return (
    <>
      <Button
        name="confirm_button"
        disabled={model.actionInProgress || model.isPassed || status !== 'started'}
        onClick={() => model.confirm()}
      >
        {t('auctions.bid.confirm.confirm_bid')}
      </Button>
      <Button look="outlined" name="cancel_button" disabled={model.actionInProgress} onClick={() => model.cancel()}>
        {t('auctions.bid.confirm.cancel')}
      </Button>
    </>
  )
}

export const AuctionBidConfirmScreen = defineScreen({
  model: (args: AuctionBidConfirmArguments, close) => new AuctionBidConfirmScreenModel(args, close),
  title: 'auctions.bid.confirm.title',
  guest: { text: 'rewards.list.guest.auctions', picture: 'auctions/empty_large' },
  kind: 'form',
  body: AuctionBidConfirm,
  panel: ConfirmPanel,
})
