import { ApiConfig } from '../../core/configuration'
import { showActions } from '../../core/dialogs/dialogs'
import { authorizationOptions, registrationOptions } from '../../core/navigation/guestSheets'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { LocalizationService } from '../../core/translations/localizationService'
import { locale, t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { IconButton } from '../../core/ui/IconButton'
import { PageDots } from '../../core/ui/PageDots'
import { Logo } from '../../core/ui/pictures/Logo'
import { Picture } from '../../core/ui/pictures/Picture'
import { defineScreen } from '../../core/ui/screens/screen'
import { projectSelection } from '../cms/routes'
import { languageSelection, programSelection } from '../home/routes'
import { WalkthroughPages } from './WalkthroughPages'
import styles from './walkthrough.module.css'
import { type Notice, WalkthroughScreenModel } from './walkthroughModel'

const navigation = () => services.get(NavigationService)

/** For an app that serves several programmes. */
async function configure() {
  const chosen = await showActions({
    title: t('walkthrough.configuration.title'),
    items: [
      { label: t('walkthrough.configuration.vyr_program_selection'), opens: programSelection },
      { label: t('walkthrough.configuration.cms_project_selection'), opens: projectSelection },
    ],
  })
  if (chosen) await navigation().showSheet(chosen.opens)
}

const Bar = () => (
  <header className={styles.bar}>
    {services.get(LocalizationService).offersLanguageChoice && (
      <Button
        name="change_language_button"
        view="language_button"
        look="text"
        aria-label={t('core.language_selection.title')}
        onClick={() => navigation().showSheet(languageSelection)}
      >
        {locale().toUpperCase()}
      </Button>
    )}
    <h1>{t('walkthrough.title') || <Logo />}</h1>
    {!services.get(ApiConfig).defaultProgramCode && (
      <IconButton
        name="change_program_button"
        view="settings_button"
        icon="core/settings_icon"
        label={t('core.program_selection.title')}
        onClick={configure}
      />
    )}
  </header>
)

const Choices = ({ model }: { model: WalkthroughScreenModel }) => (
  <>
    <Button name="register_button" onClick={() => navigation().showSheet(registrationOptions)}>
      {t('walkthrough.register')}
    </Button>
    <Button name="login_button" look="outlined" onClick={() => navigation().showSheet(authorizationOptions)}>
      {t('walkthrough.login')}
    </Button>
    <Button name="guest_button" look="text" onClick={() => model.continueAsGuest()}>
      {t('walkthrough.visit_as_guest')}
    </Button>
  </>
)

const steps = [1, 2, 3] as const
/** The last two say the same. */
const texts = ['walkthrough.step_1', 'walkthrough.step_2', 'walkthrough.step_2'] as const

const Walkthrough = ({ model }: { model: WalkthroughScreenModel }) => (
  <div className={styles.screen}>
    <Bar />
    <WalkthroughPages page={model.page} onPageChanged={(page) => model.show(page)}>
      {steps.map((step) => (
        <Picture key={step} name={`walkthrough/step_${step}`} eager />
      ))}
    </WalkthroughPages>
    <section className={styles.panel} data-foot>
      <div className={styles.card}>
        <p className={styles.message}>{t(texts[model.page]!)}</p>
        <PageDots view="page_indicator" count={steps.length} page={model.page} onChoose={(page) => model.show(page)} />
        <div className={styles.choices}>
          {model.canSkip ? (
            <Button name="skip_button" look="text" onClick={() => model.skip()}>
              {t('core.common.skip')}
            </Button>
          ) : (
            <Choices model={model} />
          )}
        </div>
      </div>
    </section>
  </div>
)

export const WalkthroughScreen = defineScreen({
  model: (notice: Notice | void) => new WalkthroughScreenModel(steps.length - 1, notice ?? undefined),
  title: 'walkthrough.title',
  public: true,
  kind: 'detail',
  body: Walkthrough,
})
