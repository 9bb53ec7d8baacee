import { parseInteger } from '../../core/format/numbers'
import { formatPoints } from '../../core/format/points'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { FormView } from '../../core/ui/fields/FormView'
import { Field } from '../../core/ui/fields/field'
import { Form } from '../../core/ui/fields/form'
import { FormValidators } from '../../core/ui/fields/formValidators'
import { SubmitButton } from '../../core/ui/fields/SubmitButton'
import { TextField } from '../../core/ui/fields/TextField'
import { Price } from '../../core/ui/Price'
import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import { Bones } from '../../core/ui/screens/Skeletons'
import { defineScreen } from '../../core/ui/screens/screen'
import type { PointsBalance } from '../points/balance'
import { PointsRepository } from '../points/pointsRepository'
import styles from './AuctionBidScreen.module.css'
import { AuctionScreenModel } from './auctionScreenModel'
import { auctionBidConfirm } from './routes'
import { minimumBid } from './standing'

export class AuctionBidScreenModel extends AuctionScreenModel {
  balance: PointsBalance | null = null
  readonly bid = new Field(
    '',
    // Others bid while the member thinks.
    services.get(FormValidators).numberRange({ min: () => (this.auction ? minimumBid(this.auction) : 0) }),
  )
  readonly form = new Form(() => this.#goOn())

  override load() {
    this.watchWith(services.get(PointsRepository).watchBalance(), (balance) => {
      this.balance = balance
    })
  }

  #goOn() {
    const points = parseInteger(this.bid.value)
    if (points !== null)
      services.get(NavigationService).pushNamed(auctionBidConfirm, { auctionCode: this.code, points })
  }
}

function AuctionBid({ model }: { model: AuctionBidScreenModel }) {
  const { name, mainImageId, currentMaxBid, bidStep } = model.auction!
  return (
    <FormView form={model.form} className={styles.form}>
      <p>
        {t('auctions.bid.balance')}
        <Price parts={[{ points: model.balance!.totalPointsBalance ?? 0 }]} />
      </p>
      <div className={styles.auction}>
        <span className={styles.picture}>
          <RemoteImage file={mainImageId} />
        </span>
        <div>
          <h2>{name}</h2>
          <p>
            {t('auctions.bid.last')}
            {formatPoints(Math.trunc(currentMaxBid ?? 0))}
          </p>
          <p>
            {t('auctions.bid.increment')}
            {bidStep !== null && formatPoints(Math.trunc(bidStep))}
          </p>
        </div>
      </div>
      <TextField
        field={model.bid}
        label={t('auctions.bid.input')}
        name="bid_field"
        inputMode="numeric"
        autoComplete="off"
      />
    </FormView>
  )
}

const AuctionBidSkeleton = () => (
  <div className={styles.form}>
    <Bones
      of={[
        [
          { width: '30%', height: 16 },
          { width: '30%', height: 16 },
        ],
        [{ width: 85, height: 85 }, 3],
        { width: '20%', height: 12 },
        { height: 48 },
      ]}
    />
  </div>
)

export const AuctionBidScreen = defineScreen({
  model: (args: { auctionCode: string }) => new AuctionBidScreenModel(args),
  title: 'auctions.bid.title',
  guest: { text: 'rewards.list.guest.auctions', picture: 'auctions/empty_large' },
  kind: 'form',
  loading: AuctionBidSkeleton,
  body: AuctionBid,
  panel: ({ model }) => (
    <SubmitButton form={model.form} name="done_button">
      {t('auctions.bid.done')}
    </SubmitButton>
  ),
})
