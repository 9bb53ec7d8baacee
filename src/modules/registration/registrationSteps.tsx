import { showQuestion } from '../../core/dialogs/dialogs'
import { ApiException, isRefusal } from '../../core/errors'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { CloseButton } from '../../core/ui/CloseButton'
import { ProgressBar } from '../../core/ui/ProgressBar'
import { errorText } from '../../core/ui/screens/errorText'
import { defineScreen } from '../../core/ui/screens/screen'
import type { Act } from '../../core/ui/screens/screenModel'
import type { Close } from '../../core/ui/screens/sheet'
import { StepsScreenModel } from '../../core/ui/screens/stepsScreenModel'
import { ViewKey } from '../../core/ui/viewKey'
import { authorization } from '../authorization/routes'
import { logInWith } from './logInWith'
import type { RegistrationFormData, RegistrationStep } from './registrationFormData'
import type { OpenPage, RegistrationPage } from './registrationPage'
import type { RegistrationService } from './registrationService'

/** What the back end says when somebody has registered with these details. */
const taken = new Set(['USER_ALREADY_EXISTS', 'CUSTOMER_EMAIL_IS_NOT_UNIQUE', 'MOBILE_ALREADY_VERIFIED'])

/** Leads a newcomer through the pages of his registration. */
export abstract class RegistrationStepsScreenModel extends StepsScreenModel<RegistrationStep> {
  page: RegistrationPage
  /** Where its question before leaving is. */
  protected readonly texts: 'registration.cancel' | 'ext.registration.cancel' = 'registration.cancel'
  protected readonly formData: RegistrationFormData
  readonly #pages: Partial<Record<RegistrationStep, OpenPage>>
  readonly #close: Close<void>
  #answerLost = false

  constructor(formData: RegistrationFormData, pages: Partial<Record<RegistrationStep, OpenPage>>, close: Close<void>) {
    super(formData.steps)
    this.formData = formData
    this.#pages = pages
    this.#close = close
    this.page = this.#open(this.step)
  }

  get title() {
    return t('registration.title')
  }

  protected abstract readonly service: RegistrationService

  /** The newcomer is a member now. */
  protected abstract welcome(): unknown

  /** What must succeed before this page gives way to the next. */
  protected async leave(_step: RegistrationStep) {
    return true
  }

  async next() {
    if (!(await this.leave(this.step))) return
    if (!this.isLast) return this.forward()
    let registered = false
    await this.act(async () => {
      registered = await this.service.register(this.formData).catch((error) => this.#comeIn(error))
    })
    if (registered) await this.welcome()
  }

  /**
   * He may be a member already: the answer to his first try was lost, or he has forgotten it. Then what he has typed opens his
   * account. True: the registration is done.
   */
  async #comeIn(failure: unknown) {
    const isTaken = failure instanceof ApiException && taken.has(failure.code)
    if (!isRefusal(failure)) this.#answerLost = true
    if (!isTaken && !(this.#answerLost && isRefusal(failure))) throw failure
    try {
      if (await logInWith(this.formData.values)) return false
    } catch (error) {
      if (!isRefusal(error)) throw error
      // As after every registration.
      if (error instanceof ApiException && error.code === 'CUSTOMER_NOT_CONFIRMED') return true
    }
    if (!isTaken) throw failure
    this.#offerLogin(failure)
    return false
  }

  async #offerLogin(refusal: ApiException) {
    const confirmed = await showQuestion({
      title: t('ext.registration.errors.title'),
      message: errorText(refusal),
      confirmLabel: t('core.common.login'),
    })
    if (confirmed)
      await services.get(NavigationService).replaceNamed(authorization, { login: this.formData.values.email })
  }

  async cancel() {
    const sure = await showQuestion({
      title: t(`${this.texts}.title`),
      message: t(`${this.texts}.message`),
      destructive: true,
    })
    if (sure) this.#close()
  }

  protected override show(step: RegistrationStep) {
    this.page = this.#open(step)
    super.show(step)
  }

  #open(step: RegistrationStep) {
    const act: Act = (action) => this.act(action)
    return this.#pages[step]!({ formData: this.formData, next: () => this.next(), act })
  }
}

/** Each page has keys of its own. */
const keyOf = (step: RegistrationStep) => `registration_${step.replace('_VERIFY', '').toLowerCase()}_step`

export const registrationStepsScreen = (
  model: (args: { formData: RegistrationFormData }, close: Close<void>) => RegistrationStepsScreenModel,
) =>
  defineScreen({
    model,
    title: ({ title }) => title,
    public: true,
    kind: 'form',
    top: ({ model }) => <ProgressBar ratio={model.progress} label={t('registration.title')} />,
    actions: ({ model }) => !model.isFirst && <CloseButton close={() => model.cancel()} />,
    body: ({ model }) => <ViewKey value={keyOf(model.step)}>{model.page.body}</ViewKey>,
    panel: ({ model }) => (
      <ViewKey key={model.step} value={keyOf(model.step)}>
        {model.page.panel}
      </ViewKey>
    ),
  })
