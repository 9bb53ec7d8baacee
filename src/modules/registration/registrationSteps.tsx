import { showQuestion } from '../../core/dialogs/dialogs'
import { t } from '../../core/translations/texts'
import { CloseButton } from '../../core/ui/CloseButton'
import { ProgressBar } from '../../core/ui/ProgressBar'
import { defineScreen } from '../../core/ui/screens/screen'
import type { Act } from '../../core/ui/screens/screenModel'
import type { Close } from '../../core/ui/screens/sheet'
import { StepsScreenModel } from '../../core/ui/screens/stepsScreenModel'
import { ViewKey } from '../../core/ui/viewKey'
import type { RegistrationFormData, RegistrationStep } from './registrationFormData'
import type { OpenPage, RegistrationPage } from './registrationPage'

/** Leads a newcomer through the pages of his registration. */
export abstract class RegistrationStepsScreenModel extends StepsScreenModel<RegistrationStep> {
  page: RegistrationPage
  /** Where its question before leaving is. */
  protected readonly texts: 'registration.cancel' | 'ext.registration.cancel' = 'registration.cancel'
  protected readonly formData: RegistrationFormData
  readonly #pages: Partial<Record<RegistrationStep, OpenPage>>
  readonly #close: Close<void>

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

  /** The newcomer has filled in the last page. */
  protected abstract finish(): unknown

  /** What must succeed before this page gives way to the next. */
  protected async leave(_step: RegistrationStep) {
    return true
  }

  async next() {
    if (!(await this.leave(this.step))) return
    if (this.isLast) await this.finish()
    else this.forward()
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
