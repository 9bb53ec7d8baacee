import { ServiceUnavailableException } from '../../core/errors'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { StateView } from '../../core/ui/screens/StateView'
import { defineScreen } from '../../core/ui/screens/screen'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import { UserSessionService } from './userSessionService'

class ActivateSessionFailedScreenModel extends VyrScreenModel {
  readonly #session = services.get(UserSessionService)
  readonly failure: unknown

  constructor(failure: unknown) {
    super()
    this.failure = failure
  }

  retry = () => this.act(() => this.#session.continueToMainMenu())
  logOut = () => this.act(() => this.#session.logoutUser())
}

/** The member is logged in, but what is due before the app opens couldn't be found out. */
export const ActivateSessionFailedScreen = defineScreen({
  model: ({ error }: { error: unknown }) => new ActivateSessionFailedScreenModel(error),
  title: 'core.activate_session.error.title',
  public: true,
  kind: 'detail',
  feedback: 'error',
  body: ({ model }) => (
    <StateView
      picture="core/error_large"
      title={t('core.activate_session.error.title')}
      message={t(
        model.failure instanceof ServiceUnavailableException
          ? 'core.maintenance.in_progress'
          : 'core.activate_session.error.message',
      )}
    >
      <Button name="retry_button" onClick={model.retry}>
        {t('core.activate_session.error.retry')}
      </Button>
      <Button name="reset_app_button" view="logout_button" look="outlined" onClick={model.logOut}>
        {t('core.activate_session.error.logout')}
      </Button>
    </StateView>
  ),
})
