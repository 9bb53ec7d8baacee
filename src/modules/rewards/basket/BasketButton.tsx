import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { IconButton } from '../../../core/ui/IconButton'
import { rewardsBasket } from '../routes'

/** In the catalogue's bars: leads to the basket, and says how much lies in it. */
export const BasketButton = ({ count }: { count: number }) => (
  <IconButton
    icon="core/basket_icon"
    name="basket_button"
    label={t('rewards.more_menu.basket')}
    badge={count}
    onClick={() => services.get(NavigationService).pushNamed(rewardsBasket)}
  />
)
