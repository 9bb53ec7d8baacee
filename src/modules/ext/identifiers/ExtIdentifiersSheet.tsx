import { combineLatest, map } from 'rxjs'
import { BarcodeView } from '../../../core/barcode/BarcodeView'
import { logger } from '../../../core/device/logger'
import { formatCardNumber } from '../../../core/format/cardNumber'
import type { VyrBarcodeDisplayType } from '../../../core/reference/parameters'
import { ParametersService } from '../../../core/reference/parametersService'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import { CustomerService } from '../../customer/customerService'
import { barcodeIdentifierOf } from '../../identifiers/barcodeIdentifier'
import { cardSheet } from '../../identifiers/cardSheet'
import { canLinkPartnerCard } from '../../identifiers/partnerCard'
import { openPartnerPage } from '../../identifiers/partnerPage'
import styles from './ExtIdentifiersSheet.module.css'

const log = logger('ExtIdentifiersSheetModel')

interface Card {
  name: string
  number: string
  /** What the till reads. */
  code: string
}

/** One at most, out of the member's own record. */
const watchCards = () =>
  combineLatest([
    services.get(CustomerService).watchCustomer(),
    // Stored since the first start. Without it the card would show a number that no till knows.
    services.get(ParametersService).known('IDENTIFIER_BARCODE_FORMAT'),
  ]).pipe(
    map(([customer, rule]): Card[] => {
      const number = customer?.identifierNumber ?? null
      const code = barcodeIdentifierOf(number, rule, log)
      if (!customer || !number || !code) return []
      const name = [customer.firstName, customer.middleName, customer.lastName].filter(Boolean).join(' ')
      return [{ name, number, code }]
    }),
  )

const CardView = ({ cards: [card], type }: { cards: readonly Card[]; type: VyrBarcodeDisplayType }) =>
  card && (
    <>
      <div className={styles.card}>
        {card.name && <p className={styles.name}>{card.name}</p>}
        <div className={styles.code}>
          <BarcodeView
            data={card.code}
            type={type}
            label={t('ext.identifiers.list.title')}
            height={type === 'qr' ? 188 : 80}
          />
          <p>{formatCardNumber(card.number)}</p>
        </div>
      </div>
      <p className={styles.hint}>{t('ext.identifiers.list.scan_card_hint')}</p>
    </>
  )

const AddAccount = () =>
  canLinkPartnerCard() && (
    <Button name="add_button" onClick={openPartnerPage}>
      {t('ext.identifiers.setup.add')}
    </Button>
  )

export const ExtIdentifiersSheet = cardSheet({
  texts: 'ext.identifiers.list',
  watchCards,
  cards: CardView,
  start: AddAccount,
})
