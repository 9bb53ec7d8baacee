import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { Icon } from '../../core/ui/pictures/Icon'
import { TapArea } from '../../core/ui/TapArea'
import { benefits } from '../benefits/routes'
import styles from './BenefitsLink.module.css'

export const BenefitsLink = ({ children }: { children: string }) => (
  <TapArea
    name="customer_benefits_button"
    data-key="customer_benefits_button"
    className={styles.link}
    onClick={() => services.get(NavigationService).pushNamed(benefits)}
  >
    {children}
    <Icon name="core/button_arrow_small" size={16} />
  </TapArea>
)
