import { firstValueFrom } from 'rxjs'
import { NoDataError } from '../../core/errors'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { Picture } from '../../core/ui/pictures/Picture'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import { defineSheet } from '../../core/ui/screens/sheet'
import { CustomerService } from '../customer/customerService'
import { AuctionsRepository } from './auctionsRepository'

const pictures = {
  won: 'auctions/won',
  highest_bid: 'auctions/highest_bid',
  outbidden: 'core/error_small',
} as const

export class AuctionBidSuccessSheetModel extends VyrScreenModel {
  /** How the bid stood when the sheet opened. */
  result: keyof typeof pictures = 'highest_bid'
  readonly #code: string

  constructor({ auctionCode }: { auctionCode: string }) {
    super()
    this.#code = auctionCode
  }

  override async load() {
    const auction = await firstValueFrom(services.get(AuctionsRepository).watchAuction(this.#code))
    const customer = await firstValueFrom(services.get(CustomerService).watchCustomer())
    if (!auction?.detailsLoaded || !customer) throw new NoDataError('No auction')
    const leads = auction.winnerCustomerId === customer.id
    this.result = leads ? (auction.status === 'F' ? 'won' : 'highest_bid') : 'outbidden'
  }
}

export const AuctionBidSuccessSheet = defineSheet({
  model: (args: { auctionCode: string }) => new AuctionBidSuccessSheetModel(args),
  closable: 'twice',
  centred: true,
  body: ({ model: { result }, close }) => (
    <>
      <Picture name={pictures[result]} />
      <h2>{t(`auctions.bid.success.${result}.title`)}</h2>
      <p style={{ marginBottom: 24 }}>{t(`auctions.bid.success.${result}.message`)}</p>
      <Button name="close_button" onClick={() => close()}>
        {t('auctions.bid.success.close')}
      </Button>
    </>
  ),
})
