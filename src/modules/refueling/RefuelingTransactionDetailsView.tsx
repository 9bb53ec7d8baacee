import type { ComponentProps } from 'react'
import { formatPrice } from '../../core/format/price'
import { t } from '../../core/translations/texts'
import { Card } from '../../core/ui/Card'
import { CouponsChooseCard } from '../coupons/CouponsChooseCard'
import { PaymentMethodSelectorCard } from '../payments/PaymentMethodSelectorCard'
import { RewardInquirySelectorCard } from '../rewards/RewardInquirySelectorCard'
import type { AtPumpTexts } from './atPumpTexts'
import styles from './RefuelingTransactionDetailsView.module.css'

interface Props {
  pumpNumber: number
  amount: number | null
  currency?: string | null
  payment: ComponentProps<typeof PaymentMethodSelectorCard>
  /** Only a member with a card has points to pay with. */
  points?: ComponentProps<typeof RewardInquirySelectorCard>
  coupons?: ComponentProps<typeof CouponsChooseCard>
  texts?: AtPumpTexts
}

const brand = 'ext.refueling.at_pump.setup'

/** The last look before the pump is paid for: which one it is, how much, and how the member pays. */
export const RefuelingTransactionDetailsView = ({
  pumpNumber,
  amount,
  currency,
  payment,
  points,
  coupons,
  texts = brand,
}: Props) => (
  <div className={styles.view}>
    <Card>
      <h2>{t(`${texts}.step_2.transaction_title`)}</h2>
      <dl className={styles.facts}>
        <div>
          <dt>{t(`${texts}.step_2.pump_number_title`)}</dt>
          <dd>{t(`${texts}.step_2.pump_number`, { pumpNumber })}</dd>
        </div>
        <div>
          <dt>{t(`${texts}.step_2.price_title`)}</dt>
          <dd>{formatPrice([{ money: amount ?? 0, currency }])}</dd>
        </div>
      </dl>
    </Card>
    {points && <RewardInquirySelectorCard {...points} />}
    {coupons && <CouponsChooseCard {...coupons} />}
    <PaymentMethodSelectorCard {...payment} />
  </div>
)

interface SummaryProps extends Pick<Props, 'amount' | 'currency' | 'texts'> {
  /** What coupons take off. */
  discount?: number
  /** The programme fixes what is set aside. */
  isReserved?: boolean
}

/** Stands over the button that confirms; empty while there is no valid amount. */
export const RefuelingPriceSummaryView = ({
  amount,
  currency,
  discount = 0,
  isReserved,
  texts = brand,
}: SummaryProps) => (
  <>
    {discount > 0 && (
      <p className={styles.total}>
        <span>{t('refueling.at_pump.setup.step_2.coupons')}</span>
        <strong>{formatPrice([{ money: discount, currency }])}</strong>
      </p>
    )}
    <p className={styles.total}>
      <span>{t(isReserved ? 'refueling.at_pump.setup.step_2.reserved_amount' : `${texts}.step_2.total`)}</span>
      <strong>{amount !== null && formatPrice([{ money: Math.max(amount - discount, 0), currency }])}</strong>
    </p>
  </>
)
