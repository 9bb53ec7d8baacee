import { Fragment } from 'react'
import { authorizationOptions, registrationOptions } from '../../../core/navigation/guestSheets'
import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import { HtmlContentView } from '../../../core/ui/html/HtmlContentView'
import { PageDots } from '../../../core/ui/PageDots'
import { Icon } from '../../../core/ui/pictures/Icon'
import { Logo } from '../../../core/ui/pictures/Logo'
import { Picture } from '../../../core/ui/pictures/Picture'
import { FadeSwitch } from '../../../core/ui/screens/FadeSwitch'
import { defineScreen } from '../../../core/ui/screens/screen'
import { WalkthroughPages } from '../../walkthrough/WalkthroughPages'
import styles from '../../walkthrough/walkthrough.module.css'
import { type Notice, WalkthroughScreenModel } from '../../walkthrough/walkthroughModel'

class ExtWalkthroughScreenModel extends WalkthroughScreenModel {
  constructor(notice?: Notice) {
    super(4, notice)
  }

  protected override get enough() {
    return this.last - 1
  }

  next() {
    this.show(Math.min(this.page + 1, this.last))
    this.complete()
  }
}

interface Props {
  model: ExtWalkthroughScreenModel
}

const Walkthrough = ({ model }: Props) => (
  <div className={styles.screen}>
    <header className={styles.bar}>
      <Logo />
      {model.canSkip && (
        <Button name="skip_button" look="text" onClick={() => model.skip()}>
          {t('core.common.skip')}
        </Button>
      )}
    </header>
    <WalkthroughPages page={model.page} onPageChanged={(page) => model.show(page)}>
      {([1, 2, 3, 4, 5] as const).map((step) => (
        <Fragment key={step}>
          {step === 1 && <h1>{t('ext.walkthrough.step_1.title')}</h1>}
          <Picture name={`walkthrough/step_${step}`} eager />
        </Fragment>
      ))}
    </WalkthroughPages>
    <section className={styles.panel} data-foot>
      <FadeSwitch step={model.page} className={styles.card}>
        {model.page === 0 && <StartCard model={model} />}
        {model.page > 0 && model.page < 4 && <StepCard model={model} />}
        {model.page === 4 && <ChoiceCard model={model} />}
      </FadeSwitch>
    </section>
  </div>
)

const StartCard = ({ model }: Props) => (
  <>
    <h2 className={styles.message}>{t('ext.walkthrough.step_1.message')}</h2>
    <ul>
      {([1, 2, 3] as const).map((check) => (
        <li key={check}>
          <Icon name="ext/walkthrough_check" />
          <HtmlContentView html={t(`ext.walkthrough.step_1.check_${check}`)} />
        </li>
      ))}
    </ul>
    <p className={styles.info}>{t('ext.walkthrough.step_1.info')}</p>
    <Button name="start_button" onClick={() => model.next()}>
      {t('ext.walkthrough.step_1.start')}
    </Button>
  </>
)

const StepCard = ({ model }: Props) => {
  const step = (model.page + 1) as 2 | 3 | 4
  return (
    <>
      <h2>{t(`ext.walkthrough.step_${step}.title`)}</h2>
      <p className={styles.step}>{t(`ext.walkthrough.step_${step}.message`)}</p>
      <PageDots
        dotKey="walkthrough_page_indicator_ink_well"
        count={3}
        page={model.page - 1}
        onChoose={(dot) => model.show(dot + 1)}
      />
      <Button name="next_button" onClick={() => model.next()}>
        {t(step === 4 ? 'ext.walkthrough.step_4.confirm' : 'ext.walkthrough.next')}
      </Button>
    </>
  )
}

const ChoiceCard = ({ model }: Props) => {
  const navigation = services.get(NavigationService)
  return (
    <>
      <h2>{t('ext.walkthrough.step_5.title')}</h2>
      <Button name="register_button" onClick={() => navigation.showSheet(registrationOptions)}>
        {t('ext.walkthrough.step_5.register')}
      </Button>
      <Button name="login_button" look="outlined" onClick={() => navigation.showSheet(authorizationOptions)}>
        {t('ext.walkthrough.step_5.login')}
      </Button>
      <Button name="guest_button" look="text" onClick={() => model.continueAsGuest()}>
        {t('ext.walkthrough.step_5.visit_as_guest')}
      </Button>
    </>
  )
}

export const ExtWalkthroughScreen = defineScreen({
  model: (notice: Notice | void) => new ExtWalkthroughScreenModel(notice ?? undefined),
  title: () => '',
  public: true,
  kind: 'detail',
  body: Walkthrough,
})
