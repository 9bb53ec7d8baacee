import { showSuccessSheet } from '../../core/dialogs/dialogs'
import type { Target } from '../../core/navigation/link'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { AfterOrderPayment } from './afterOrderPayment'
import { othersSince, settled } from './pay'
import { readNotedPayment } from './pendingAction'
import { paymentCharge } from './routes'

/** The app had ended before a payment was decided: the next start says what has become of it. */
export async function resumePayment() {
  const note = await readNotedPayment()
  if (note?.id !== 'PaymentsChargeAction') return null
  const { paymentId, data: chargeData, successMessage, again } = note
  const args = { paymentId, chargeData, successMessage, again, resumedAction: note }
  const isBehind = othersSince()
  const answered = async (answer: unknown) => {
    const paid = await settled(args, answer as boolean | undefined, isBehind)
    if (chargeData?.orderId !== undefined) return services.get(AfterOrderPayment).show(chargeData.orderId, paid)
    await services.get(NavigationService).openFirst()
    if (paid) showSuccessSheet(successMessage ?? t('payments.charge.success.message'))
  }
  return { opens: paymentCharge as Target['opens'], args, answered }
}
