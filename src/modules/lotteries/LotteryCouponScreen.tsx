import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { FormView } from '../../core/ui/fields/FormView'
import { Field } from '../../core/ui/fields/field'
import { Form } from '../../core/ui/fields/form'
import { FormValidators } from '../../core/ui/fields/formValidators'
import { SubmitButton } from '../../core/ui/fields/SubmitButton'
import { TextField } from '../../core/ui/fields/TextField'
import { IconButton } from '../../core/ui/IconButton'
import { PageBody } from '../../core/ui/screens/PageBody'
import { defineScreen } from '../../core/ui/screens/screen'
import type { Close } from '../../core/ui/screens/sheet'
import { couponScanner, couponsChoose } from '../coupons/routes'
import styles from './LotteryCouponScreen.module.css'
import { LotteriesRepository } from './lotteriesRepository'
import { LotteryModel } from './lotteryModel'
import type { LotteryRegistrationResult } from './registrationResult'
import { lotteryRegisterJoined } from './routes'
import { showResult } from './showResult'

const navigation = () => services.get(NavigationService)

class LotteryCouponModel extends LotteryModel {
  readonly coupon = new Field('', services.get(FormValidators).required())
  readonly form = new Form(() => this.#join())
  readonly #close: Close<void>

  constructor(args: { code: string }, close: Close<void>) {
    super(args)
    this.#close = close
  }

  /** What the member types would be in the way of a pull. */
  override get canRefresh() {
    return false
  }

  async choose() {
    const [coupon] = (await navigation().showSheet(couponsChoose, { multiple: false })) ?? []
    if (coupon) this.coupon.value = coupon.couponNumber
  }

  async scan() {
    const text = await navigation().pushForResult(couponScanner)
    if (text !== undefined) this.coupon.value = text
  }

  async #join() {
    let result: LotteryRegistrationResult | undefined
    await this.act(async () => {
      result = await services.get(LotteriesRepository).register(this.key, this.coupon.value)
    })
    if (!result) return
    this.#close()
    // Most lotteries are drawn later.
    if (this.lottery?.instantWin && result.winner !== null) showResult(result)
    else navigation().showSheet(lotteryRegisterJoined, { code: this.key })
  }
}

export const LotteryCouponScreen = defineScreen({
  model: (args: { code: string }, close: Close<void>) => new LotteryCouponModel(args, close),
  title: 'lotteries.join.coupon.title',
  kind: 'form',
  body: ({ model }) => (
    <PageBody>
      <FormView form={model.form} className={styles.form}>
        <h2>{t('lotteries.join.coupon.header')}</h2>
        <p>{t('lotteries.join.coupon.message')}</p>
        <TextField
          name="coupon_number_field"
          label={t('lotteries.join.coupon.number')}
          field={model.coupon}
          maxLength={100}
          autoComplete="off"
          suffix={
            <IconButton
              icon="core/scanner_icon"
              label={t('coupons.scanner.title')}
              name="scan_button"
              onClick={() => model.scan()}
            />
          }
        />
        <Button look="text" name="coupon_button" view="choose_coupon_button" onClick={() => model.choose()}>
          {t('lotteries.join.coupon.choose')}
        </Button>
      </FormView>
    </PageBody>
  ),
  panel: ({ model }) => (
    <SubmitButton form={model.form} name="join_button" busy={model.actionInProgress}>
      {t('lotteries.join.coupon.join')}
    </SubmitButton>
  ),
})
