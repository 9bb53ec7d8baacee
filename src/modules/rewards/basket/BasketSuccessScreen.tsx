import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import { Animation } from '../../../core/ui/pictures/Animation'
import { defineScreen } from '../../../core/ui/screens/screen'
import { VyrScreenModel } from '../../../core/ui/screens/screenModel'
import { orderDetails } from '../../orders/routes'
import styles from './BasketSuccessScreen.module.css'

class BasketSuccessModel extends VyrScreenModel {
  constructor(readonly orderId: number | undefined) {
    super()
  }
}

const navigation = () => services.get(NavigationService)

/** The order is placed, and paid for. */
export const BasketSuccessScreen = defineScreen({
  model: ({ orderId }: { orderId?: number }) => new BasketSuccessModel(orderId),
  title: () => '',
  bar: 'close',
  feedback: 'success',
  body: () => (
    <div className={styles.outcome}>
      <Animation name="core/success_small" />
      <h2>{t('rewards.basket_summary.success.title')}</h2>
      <p>{t('rewards.basket_summary.success.message')}</p>
    </div>
  ),
  panel: ({ model: { orderId } }) => (
    <>
      {orderId !== undefined && (
        <Button name="order_button" onClick={() => navigation().replaceNamed(orderDetails, { orderId })}>
          {t('rewards.basket_summary.success.details')}
        </Button>
      )}
      <Button
        look={orderId === undefined ? 'filled' : 'outlined'}
        name="close_button"
        onClick={() => navigation().back()}
      >
        {t('rewards.basket_summary.success.close')}
      </Button>
    </>
  ),
})
