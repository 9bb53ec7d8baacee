import { expect, test } from 'vitest'
import { services } from '../../core/services'
import { checkPaymentMethod } from './checkPaymentMethod'
import { PaymentMethod } from './paymentMethod'
import { walletToken } from './wallets/walletToken'
import { WorldlineService } from './worldline/worldlineService'

test('a wallet that was connected in another app and can give no token here pays nothing', async () => {
  const products = [{ id: 1 }, { id: 302 }]
  services.lazy(WorldlineService, () => ({ offerOf: async () => ({ products }) }) as never)
  const wallet = new PaymentMethod({ methodId: 'apple', type: 'APPLE_PAY' })
  const card = new PaymentMethod({ methodId: 'visa', type: 'CARD', identifier: 'VISA' })
  expect([await checkPaymentMethod(wallet), await checkPaymentMethod(card)]).toMatchObject([
    { ready: false },
    { ready: true },
  ])
  const pay = (method: PaymentMethod) => walletToken({ method, amount: 5000, currency: 'EUR' })
  await expect(pay(wallet)).rejects.toThrow()
  expect(await pay(card)).toBeUndefined()
})
