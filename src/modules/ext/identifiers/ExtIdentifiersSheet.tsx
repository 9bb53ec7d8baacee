import { combineLatest } from 'rxjs'
import { BarcodeView } from '../../../core/barcode/BarcodeView'
import { logger } from '../../../core/device/logger'
import type { VyrBarcodeDisplayType } from '../../../core/reference/parameters'
import { ParametersService } from '../../../core/reference/parametersService'
import { services } from '../../../core/services'
import { VyrAuthorizationService } from '../../../core/session'
import { t } from '../../../core/translations/texts'
import { Bone } from '../../../core/ui/Bone'
import { Button } from '../../../core/ui/Button'
import { GuestActions } from '../../../core/ui/GuestActions'
import { StateView } from '../../../core/ui/StateView'
import { VyrScreenModel } from '../../../core/ui/screenModel'
import { type Close, defineSheet } from '../../../core/ui/sheet'
import { CustomerService } from '../../customer/customerService'
import { barcodeIdentifierOf } from '../../identifiers/barcodeIdentifier'
import { canLinkPartnerCard, openPartnerPage } from '../../identifiers/partnerPage'
import styles from './ExtIdentifiersSheet.module.css'

const log = logger('ExtIdentifiersSheetModel')

class ExtIdentifiersSheetModel extends VyrScreenModel {
  readonly isGuest = !services.get(VyrAuthorizationService).isAuthorized
  name = ''
  number: string | null = null
  barcodeIdentifier: string | null = null
  type: VyrBarcodeDisplayType = 'qr'

  override load() {
    if (this.isGuest) return
    const parameters = services.get(ParametersService)
    const all = combineLatest([
      services.get(CustomerService).watchCustomer(),
      // Stored since the start; where they never came, the card waits rather than show a number that no till knows.
      parameters.get('CARD_BARCODE_TYPE'),
      parameters.get('IDENTIFIER_BARCODE_FORMAT'),
    ])
    this.watch(all, ([customer, type, rule]) => {
      this.name = [customer?.firstName, customer?.middleName, customer?.lastName].filter(Boolean).join(' ')
      this.number = customer?.identifierNumber ?? null
      this.barcodeIdentifier = barcodeIdentifierOf(this.number, rule, log)
      this.type = type
    })
  }
}

function Card({ model, close }: { model: ExtIdentifiersSheetModel; close: Close<void> }) {
  if (model.isGuest)
    return (
      <StateView picture="core/empty_large" message={t('ext.identifiers.list.guest')}>
        <GuestActions close={close} />
      </StateView>
    )
  const { barcodeIdentifier, type, name, number } = model
  if (!barcodeIdentifier)
    return (
      <StateView picture="core/empty_large" message={t('ext.identifiers.list.empty')}>
        {canLinkPartnerCard() && (
          <Button name="add_button" onClick={openPartnerPage}>
            {t('ext.identifiers.setup.add')}
          </Button>
        )}
      </StateView>
    )
  return (
    <>
      <div className={styles.card}>
        {name && <p className={styles.name}>{name}</p>}
        <div className={styles.code}>
          <BarcodeView
            data={barcodeIdentifier}
            type={type}
            label={t('ext.identifiers.list.title')}
            height={type === 'qr' ? 188 : 80}
          />
          <p>{inFours(number!)}</p>
        </div>
      </div>
      <p className={styles.hint}>{t('ext.identifiers.list.scan_card_hint')}</p>
    </>
  )
}

/** As it is printed on a card: where the scanner fails, someone types it in. */
const inFours = (number: string) => number.replace(/(.{4})(?=.)/g, '$1 ')

export const ExtIdentifiersSheet = defineSheet({
  model: () => new ExtIdentifiersSheetModel(),
  title: () => t('ext.identifiers.list.title'),
  closable: true,
  loading: () => <Bone height={334} />,
  body: Card,
})
