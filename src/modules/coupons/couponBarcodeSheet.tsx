import { useState } from 'react'
import { from } from 'rxjs'
import { BarcodeView } from '../../core/barcode/BarcodeView'
import { NoDataError } from '../../core/errors'
import type { VyrBarcodeDisplayType } from '../../core/reference/parameters'
import { ParametersService } from '../../core/reference/parametersService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import { defineSheet } from '../../core/ui/screens/sheet'
import { useViewKey } from '../../core/ui/viewKey'
import styles from './couponBarcodeSheet.module.css'
import { CouponRepository } from './couponRepository'

class CouponBarcodeSheetModel extends VyrScreenModel {
  number = ''
  type: VyrBarcodeDisplayType = 'qr'
  readonly #id: number

  constructor({ couponId }: { couponId: number }) {
    super()
    this.#id = couponId
  }

  override load() {
    // A till that reads one kind of code reads no other.
    this.watch(from(services.get(ParametersService).known('COUPON_BARCODE_TYPE')), (type) => {
      this.type = type
    })
    this.watch(services.get(CouponRepository).watchCoupon(this.#id), (coupon) => {
      this.number = coupon?.couponNumber ?? ''
      this.error = coupon ? null : new NoDataError('No coupon')
    })
  }
}

function CouponBarcode({ model: { number, type } }: { model: CouponBarcodeSheetModel }) {
  const [copied, setCopied] = useState(false)
  const message = useViewKey('copied_message')
  const copy = async () => {
    if (!number) return
    // A browser may refuse: then nothing says that it was done, and the number stands there to be read.
    setCopied(
      await navigator.clipboard.writeText(number).then(
        () => true,
        () => false,
      ),
    )
  }
  return (
    <div className={styles.sheet}>
      <div className={styles.code}>
        <BarcodeView data={number} type={type} label={t('coupons.barcode.title')} height={type === 'qr' ? 200 : 100} />
        <p data-key={useViewKey('coupon_number')}>{number}</p>
      </div>
      <Button look="text" icon="coupons/barcode_copy_icon" name="copy_button" onClick={copy}>
        {t('coupons.barcode.clipboard.copy')}
      </Button>
      <p role="status" data-key={copied ? message : undefined}>
        {copied && t('coupons.barcode.clipboard.copied')}
      </p>
    </div>
  )
}

export const couponBarcodeSheet = defineSheet({
  model: (args: { couponId: number }) => new CouponBarcodeSheetModel(args),
  title: () => t('coupons.barcode.title'),
  closable: true,
  body: CouponBarcode,
})
