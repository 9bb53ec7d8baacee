import { Field } from '../../core/ui/fields/field'
import type { Examples } from '../../gallery/examples'
import { PaymentMethod } from '../payments/paymentMethod'
import { RewardInquirySelectorCard } from '../rewards/RewardInquirySelectorCard'
import { RewardInquiryOption } from '../rewards/rewardInquiry'
import { PumpCarousel } from './PumpCarousel'
import { RefuelingPriceSummaryView, RefuelingTransactionDetailsView } from './RefuelingTransactionDetailsView'

const visa = new PaymentMethod({ methodId: 'visa', type: 'CARD', identifier: 'VISA', last4: '4242' })
const coffee = new RewardInquiryOption({ code: 'COFFEE', name: 'Heißgetränk nach Wahl', points: 1200 })
const station = { locationCode: '1001', terminalCode: 'T-1' }

const words = 'ext.refueling.at_pump.setup'
const titles = [`${words}.step_1.pump_select`, `${words}.step_1.pump_number`] as const
const total = `${words}.step_2.total`
const row = { display: 'flex', flexDirection: 'column', height: 320 } as const

export default {
  'Choice of a pump': (
    <div style={row}>
      <PumpCarousel field={new Field<number | null>(3)} pumps={[1, 2, 3, 4, 5]} titles={titles} optional />
    </div>
  ),
  'Before paying at the pump': (
    <RefuelingTransactionDetailsView
      texts="ext.refueling.at_pump.setup"
      station={{ name: 'Ruvo Köln-Porz', address: null }}
      pumpNumber={3}
      amount={5000}
      payment={{ choice: { field: new Field<PaymentMethod | null>(visa), state: null, choose: async () => {} } }}
    >
      <RewardInquirySelectorCard field={new Field<RewardInquiryOption | null>(coffee)} {...station} />
    </RefuelingTransactionDetailsView>
  ),
  'What the pump will cost': <RefuelingPriceSummaryView label={total} amount={5000} />,
} satisfies Examples
