import { combineLatest, map } from 'rxjs'
import { BarcodeView } from '../../core/barcode/BarcodeView'
import { formatFullName } from '../../core/format/address'
import type { VyrBarcodeDisplayType } from '../../core/reference/parameters'
import { services } from '../../core/services'
import { sideValue } from '../../core/sideValue'
import { t } from '../../core/translations/texts'
import { Carousel } from '../../core/ui/lists/Carousel'
import { Picture } from '../../core/ui/pictures/Picture'
import { CustomerService } from '../customer/customerService'
import { tierCardStyle } from '../customer/tiers/tierColour'
import { cardSheet } from './cardSheet'
import styles from './IdentifiersSheet.module.css'
import { IdentifiersRepository } from './identifiersRepository'
import { WalletService } from './walletService'

interface Card {
  id: number
  number: string
  /** Of the member, as far as he is known. */
  name: string
  tier: { name: string | null; priority: number | null } | null
  /** Whether the phone's own wallet could hold it. */
  fitsWallet: boolean
}

export const watchCards = () =>
  combineLatest([
    services.get(IdentifiersRepository).watchIdentifiers(),
    sideValue(services.get(CustomerService).watchCustomer(), null),
    sideValue(services.get(CustomerService).watchTier(), { current: null }),
    services.get(WalletService).isAvailable(),
  ]).pipe(
    map(([all, customer, { current }, fitsWallet]) =>
      all.map(({ id, identifierNo }): Card => {
        const name = customer ? formatFullName(customer) : ''
        return { id, number: identifierNo ?? '', name, tier: current, fitsWallet }
      }),
    ),
  )

export const IdentifierCard = ({
  card: { number, name, tier },
  type,
}: {
  card: Omit<Card, 'id' | 'fitsWallet'>
  type: VyrBarcodeDisplayType
}) => {
  const owner = name && <p className={styles.owner}>{name}</p>
  const isSquare = type === 'qr'
  return (
    <div className={styles.card} style={tierCardStyle(tier)}>
      <p className={styles.tier}>
        <Picture name="identifiers/logo" eager />
        {tier?.name || t('core.recognition_scheme_tier.defaults')}
      </p>
      <div className={styles.code}>
        <BarcodeView data={number} type={type} label={t('identifiers.list.title')} height={isSquare ? 180 : 80} />
        {!isSquare && owner}
      </div>
      {isSquare && owner}
    </div>
  )
}

const Cards = ({ cards, type }: { cards: readonly Card[]; type: VyrBarcodeDisplayType }) => (
  <Carousel items={cards} id={({ id }) => id} label={t('identifiers.list.title')} share={1} dots>
    {(card) => (
      <>
        <IdentifierCard card={card} type={type} />
        {card.fitsWallet && <div className={styles.wallet} data-key="identifiers_sheet_add_to_wallet_button" />}
      </>
    )}
  </Carousel>
)

/** The platform's form: a page for each card, in the colour of the member's tier. */
export const IdentifiersSheet = cardSheet({ texts: 'identifiers.list', watchCards, cards: Cards })
