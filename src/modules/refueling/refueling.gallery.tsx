import { Field } from '../../core/ui/fields/field'
import type { Examples } from '../../gallery/examples'
import { PaymentMethod } from '../payments/paymentMethod'
import { RewardInquiryOption } from '../rewards/rewardInquiry'
import { PumpCarousel } from './PumpCarousel'
import { RefuelingPriceSummaryView, RefuelingTransactionDetailsView } from './RefuelingTransactionDetailsView'

const visa = new PaymentMethod({ methodId: 'visa', type: 'CARD', identifier: 'VISA', last4: '4242' })
const coffee = new RewardInquiryOption({ code: 'COFFEE', name: 'Heißgetränk nach Wahl', points: 1200 })
const station = { locationCode: '1001', terminalCode: 'T-1' }

const row = { display: 'flex', flexDirection: 'column', height: 320 } as const

export default {
  'Choice of a pump': (
    <div style={row}>
      <PumpCarousel field={new Field<number | null>(3)} pumps={[1, 2, 3, 4, 5]} />
    </div>
  ),
  'Before paying at the pump': (
    <RefuelingTransactionDetailsView
      pumpNumber={3}
      amount={50}
      payment={{ field: new Field<PaymentMethod | null>(visa) }}
      points={{ field: new Field<RewardInquiryOption | null>(coffee), ...station }}
    />
  ),
  'What the pump will cost': <RefuelingPriceSummaryView amount={50} />,
} satisfies Examples
