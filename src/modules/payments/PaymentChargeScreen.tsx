import { statusScreen } from '../../core/ui/screens/statusScreen'
import { bankStatus } from './bankStatus'
import { PaymentChargeScreenModel } from './paymentChargeScreenModel'
import type { PaymentChargeArguments } from './routes'

export const PaymentChargeScreen = statusScreen<PaymentChargeScreenModel, PaymentChargeArguments, boolean>({
  model: (args, close) => new PaymentChargeScreenModel(args, close),
  states: [
    bankStatus,
    {
      test: () => true,
      picture: 'payments/payment',
      keys: { picture: 'payment_image', progress: 'processing_animation' },
      title: 'payments.charge.status.title',
      message: 'payments.charge.status.message',
      progress: 'payments.charge.status.progress',
      film: () => 'payments/processing',
    },
  ],
})
