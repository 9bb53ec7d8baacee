import type { ComponentProps, ReactNode } from 'react'
import { formatPrice } from '../../core/format/price'
import { type TextKey, t } from '../../core/translations/texts'
import { Card } from '../../core/ui/Card'
import { PaymentMethodSelectorCard } from '../payments/PaymentMethodSelectorCard'
import styles from './RefuelingTransactionDetailsView.module.css'
import { StationPlace } from './StationPlace'

/** Where its words are. */
export type AtPumpSetupTexts = 'refueling.at_pump.setup' | 'ext.refueling.at_pump.setup'

interface Props {
  texts: AtPumpSetupTexts
  station: ComponentProps<typeof StationPlace>['station']
  pumpNumber: number
  /** In cents. */
  amount: number | null
  currency?: string | null
  payment: ComponentProps<typeof PaymentMethodSelectorCard>
  /** What else makes it cheaper, such as points. */
  children?: ReactNode
}

/** The last look before the pump is paid for: where and which one it is, how much, and how the member pays. */
export const RefuelingTransactionDetailsView = ({
  texts,
  station,
  pumpNumber,
  amount,
  currency,
  payment,
  children,
}: Props) => (
  <div className={styles.view}>
    <Card>
      <h2>{t(`${texts}.step_2.transaction_title`)}</h2>
      <StationPlace station={station} named />
      <dl className={styles.facts}>
        <div>
          <dt>{t(`${texts}.step_2.pump_number_title`)}</dt>
          <dd>{t(`${texts}.step_2.pump_number`, { pumpNumber })}</dd>
        </div>
        <div>
          <dt>{t(`${texts}.step_2.price_title`)}</dt>
          <dd>{formatPrice([{ money: (amount ?? 0) / 100, currency }])}</dd>
        </div>
      </dl>
    </Card>
    {children}
    <PaymentMethodSelectorCard {...payment} />
  </div>
)

interface SummaryProps extends Pick<Props, 'amount' | 'currency'> {
  label: TextKey
  /** What coupons take off, in cents. */
  discount?: number
}

/** Stands over the button that confirms; empty while there is no valid amount. */
export const RefuelingPriceSummaryView = ({ label, amount, currency, discount = 0 }: SummaryProps) => (
  <>
    {discount > 0 && (
      <p className={styles.total}>
        <span>{t('refueling.at_pump.setup.step_2.coupons')}</span>
        <strong>{formatPrice([{ money: discount / 100, currency }])}</strong>
      </p>
    )}
    <p className={styles.total}>
      <span>{t(label)}</span>
      <strong>{amount !== null && formatPrice([{ money: Math.max(amount - discount, 0) / 100, currency }])}</strong>
    </p>
  </>
)
