import type { ComponentProps } from 'react'
import { formatPrice } from '../../../core/format/price'
import { t } from '../../../core/translations/texts'
import { Card } from '../../../core/ui/Card'
import { PaymentMethodSelectorCard } from '../../payments/PaymentMethodSelectorCard'
import { RewardInquirySelectorCard } from '../../rewards/RewardInquirySelectorCard'
import styles from './RefuelingTransactionDetailsView.module.css'

interface Props {
  pumpNumber: number
  amount: number | null
  currency?: string | null
  payment: ComponentProps<typeof PaymentMethodSelectorCard>
  /** Only a member with a card has points to pay with. */
  points?: ComponentProps<typeof RewardInquirySelectorCard>
}

/** The last look before the pump is paid for: which one it is, how much, and how the member pays. */
export const RefuelingTransactionDetailsView = ({ pumpNumber, amount, currency, payment, points }: Props) => (
  <div className={styles.view}>
    <Card>
      <h2>{t('ext.refueling.at_pump.setup.step_2.transaction_title')}</h2>
      <dl className={styles.facts}>
        <div>
          <dt>{t('ext.refueling.at_pump.setup.step_2.pump_number_title')}</dt>
          <dd>{t('ext.refueling.at_pump.setup.step_2.pump_number', { pumpNumber })}</dd>
        </div>
        <div>
          <dt>{t('ext.refueling.at_pump.setup.step_2.price_title')}</dt>
          <dd>{formatPrice([{ money: amount ?? 0, currency }])}</dd>
        </div>
      </dl>
    </Card>
    {points && <RewardInquirySelectorCard {...points} />}
    <PaymentMethodSelectorCard {...payment} />
  </div>
)

/** Stands over the button that confirms; empty while there is no valid amount. */
export const RefuelingPriceSummaryView = ({ amount, currency }: Pick<Props, 'amount' | 'currency'>) => (
  <p className={styles.total}>
    <span>{t('ext.refueling.at_pump.setup.step_2.total')}</span>
    <strong>{amount !== null && formatPrice([{ money: amount, currency }])}</strong>
  </p>
)
