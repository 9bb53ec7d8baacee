import type { Module } from '../../core/module'
import { link, text } from '../../core/navigation/link'
import { PaymentMethod } from './paymentMethod'
import { PaymentMethodsRepository } from './paymentMethodsRepository'
import { paymentMethodDetails, paymentMethodsList } from './routes'

export const paymentsModule: Module = {
  name: 'payments',
  services: (services) => services.lazy(PaymentMethodsRepository, () => new PaymentMethodsRepository()),
  models: [PaymentMethod],
  links: [
    link({ path: '/payment-methods', opens: paymentMethodsList }),
    link({ path: '/payment-methods/*', opens: paymentMethodDetails, args: text('methodId') }),
  ],
}
