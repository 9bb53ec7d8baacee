import { logger } from '../../../core/device/logger'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import { Field } from '../../../core/ui/fields/field'
import { SwitchRow } from '../../../core/ui/fields/SwitchRow'
import { Logo } from '../../../core/ui/pictures/Logo'
import { Picture } from '../../../core/ui/pictures/Picture'
import { defineScreen } from '../../../core/ui/screens/screen'
import { VyrScreenModel } from '../../../core/ui/screens/screenModel'
import type { Close } from '../../../core/ui/screens/sheet'
import { AppTrackingService } from '../../tracking/appTrackingService'
import styles from './ExtTrackingScreen.module.css'

const log = logger('ExtTrackingScreenModel')

class ExtTrackingScreenModel extends VyrScreenModel {
  readonly tracking = new Field(false)
  readonly #close: Close<boolean>

  constructor(close: Close<boolean>) {
    super()
    this.#close = close
  }

  async save() {
    const allowed = this.tracking.value
    await this.act(() =>
      services
        .get(AppTrackingService)
        .updateTracking({ analytics: allowed, crashes: allowed })
        // The answer counts for this run, and the way into the app is free.
        .catch((error) => log.severe('The answer is not stored', error)),
    )
    this.#close(true)
  }
}

/** The first question of all: whether the app may measure how it is used. */
export const ExtTrackingScreen = defineScreen({
  model: (_: void, close: Close<boolean>) => new ExtTrackingScreenModel(close),
  title: 'ext.core.tracking.title',
  public: true,
  kind: 'detail',
  body: ({ model }) => (
    <div className={styles.page}>
      <Logo />
      <Picture name="core/tracking_large" size={246} />
      <h1>{t('ext.core.tracking.title')}</h1>
      <div className={styles.choice}>
        <SwitchRow name="tracking_switch" align="start" field={model.tracking}>
          {t('ext.core.tracking.prefix')}
        </SwitchRow>
      </div>
      <Button name="next_button" onClick={() => model.save()}>
        {t('ext.core.tracking.save')}
      </Button>
    </div>
  ),
})
