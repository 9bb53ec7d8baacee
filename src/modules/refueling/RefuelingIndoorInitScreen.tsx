import { checkMember } from '../../core/navigation/checkMember'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { Picture } from '../../core/ui/pictures/Picture'
import { defineScreen } from '../../core/ui/screens/screen'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import styles from './RefuelingIndoorInitScreen.module.css'
import { refuelingIndoorSetup } from './routes'

class RefuelingIndoorInitScreenModel extends VyrScreenModel {}

function scan() {
  if (checkMember(t('refueling.guest.message'))) services.get(NavigationService).pushNamed(refuelingIndoorSetup, {})
}

/** How one pays at the till. */
export const RefuelingIndoorInitScreen = defineScreen({
  model: () => new RefuelingIndoorInitScreenModel(),
  title: 'refueling.indoor.init.title',
  public: true,
  body: () => (
    <div className={styles.way}>
      <Picture name="refueling/indoor_init_image" />
      <h2>{t('refueling.indoor.init.info_1')}</h2>
      <p>{t('refueling.indoor.init.info_2')}</p>
      <ol>
        {([1, 2, 3, 4] as const).map((step) => (
          <li key={step}>{t(`refueling.indoor.init.step_${step}`)}</li>
        ))}
      </ol>
    </div>
  ),
  panel: () => (
    <Button name="qr_button" onClick={scan}>
      {t('refueling.indoor.init.button')}
    </Button>
  ),
})
