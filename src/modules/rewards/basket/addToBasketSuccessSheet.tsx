import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import { VyrScreenModel } from '../../../core/ui/screens/screenModel'
import { defineSheet } from '../../../core/ui/screens/sheet'
import { rewardsBasket } from '../routes'
import styles from './addToBasketSuccessSheet.module.css'
import { BasketRepository } from './basketRepository'

class AddToBasketSuccessModel extends VyrScreenModel {
  count = 0

  override load() {
    this.watch(services.get(BasketRepository).watchBasketCount(), (count) => {
      this.count = count
    })
  }
}

export const addToBasketSuccessSheet = defineSheet<{ rewardCode: string }, void, AddToBasketSuccessModel>({
  model: () => new AddToBasketSuccessModel(),
  title: () => t('rewards.basket.add.success.title'),
  picture: 'core/success_small',
  centred: true,
  closable: true,
  feedback: 'success',
  body: ({ model, close }) => (
    <>
      <p>{t('rewards.basket.add.success.message', { count: model.count })}</p>
      <div className={styles.actions}>
        <Button
          name="basket_button"
          onClick={() => {
            close()
            services.get(NavigationService).pushNamed(rewardsBasket)
          }}
        >
          {t('rewards.basket.add.success.show_basket')}
        </Button>
        <Button look="outlined" name="continue_button" onClick={() => close()}>
          {t('rewards.basket.add.success.next')}
        </Button>
      </div>
    </>
  ),
})
