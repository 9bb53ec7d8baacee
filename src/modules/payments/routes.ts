import { route, sheet } from '../../core/navigation/route'

export const paymentMethodsList = route('paymentMethodsList')
export const paymentMethodDetails = route<{ methodId: string }>('paymentMethodDetails')
export const worldlineCardHostedTokenizationAdd = route<{ merchantId: string }>('worldlineCardHostedTokenizationAdd')

/** Answers the id of the chosen payment method. */
export const paymentMethodChoose = sheet<{ selectedId?: string }, string>('paymentMethodChoose', { draggable: false })
export const worldlineCardSdkTokenizationAdd = sheet<{ merchantId: string }>('worldlineCardSdkTokenizationAdd')
export const worldlineDigitalAdd = sheet<{ type: 'APPLE_PAY' | 'GOOGLE_PAY'; merchantId: string }>(
  'worldlineDigitalAdd',
)
