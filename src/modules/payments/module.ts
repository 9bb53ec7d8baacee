import type { Module } from '../../core/module'
import { link, text } from '../../core/navigation/link'
import { paymentMethodDetails, paymentMethodsList } from './routes'

export const paymentsModule: Module = {
  name: 'payments',
  links: [
    link({ path: '/payment-methods', opens: paymentMethodsList }),
    link({ path: '/payment-methods/*', opens: paymentMethodDetails, args: text('methodId') }),
  ],
}
