import { filter, take, takeUntil, timer } from 'rxjs'
import { showErrorDialog } from '../../../core/dialogs/dialogs'
import { UnclearOutcomeException } from '../../../core/errors'
import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { VyrAuthorizationService } from '../../../core/session'
import { t } from '../../../core/translations/texts'
import { OrdersRepository } from '../../orders/ordersRepository'
import { orderDetails } from '../../orders/routes'
import { rewardsBasketSuccess } from '../routes'
import { notedOrder, noteOrder } from './sentOrder'

/** What has been ordered, in place of all that led there: nothing may lead back to the button that ordered it. */
export async function showOrdered(orderId: number | null, paid: boolean) {
  const navigation = services.get(NavigationService)
  if (orderId !== null)
    services
      .get(OrdersRepository)
      .refreshOrder(orderId)
      .catch(() => undefined)
  await navigation.openFirst()
  if (paid) await navigation.pushNamed(rewardsBasketSuccess, { orderId: orderId ?? undefined })
  else if (orderId !== null) await navigation.pushNamed(orderDetails, { orderId })
  if ((await notedOrder())?.orderId === orderId) await noteOrder(null)
  // His session may end before he has read it, and take the page along. What isn't paid he has read about.
  if (!paid) return
  const left = services.get(VyrAuthorizationService).changes.pipe(filter((isAuthorized) => !isAuthorized))
  left.pipe(take(1), takeUntil(timer(3000))).subscribe(() => {
    showErrorDialog(new UnclearOutcomeException(t('rewards.basket_summary.unclear')))
  })
}

export const showOrderLater = (orderId: number) => noteOrder({ lines: [], known: [], orderId })
