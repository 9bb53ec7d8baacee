import { type ComponentType, type ReactNode, useSyncExternalStore } from 'react'
import { type TextKey, t } from '../../core/translations/texts'
import type { Form } from '../../core/ui/fields/form'
import { SubmitButton } from '../../core/ui/fields/SubmitButton'
import { ProgressBar } from '../../core/ui/ProgressBar'
import { defineScreen } from '../../core/ui/screens/screen'
import type { Close } from '../../core/ui/screens/sheet'
import { QuestionPage } from './QuestionPage'
import type { SurveyArguments } from './routes'
import type { SurveyEdition } from './surveyEdition'
import { SurveyFillModel } from './surveyFillModel'
import styles from './surveyFillScreen.module.css'
import type { SurveysRepository } from './surveysRepository'

export interface FillEdition<A> extends SurveyEdition {
  /** What analytics call it. */
  type: string
  /** What is sent beside the answers. */
  context: (args: A) => object | Promise<object>
  submit: SurveysRepository['submitSurvey']
  /** Said of a survey that can be filled only once. */
  alreadyFilled?: TextKey
  /** The way out at the end of the bar. */
  actions: ComponentType<{ model: SurveyFillModel }>
  /** To be read before the answers are sent. */
  last?: ComponentType
}

function WhenReady({ form, children }: { form: Form; children: ReactNode }) {
  return useSyncExternalStore(form.subscribe, form.valid) && children
}

/** The offer that asks for the answers, if one does. */
export const marketingOffer = ({ marketingOfferCode = null }: SurveyArguments) => ({ marketingOfferCode })

/** One question after the other, from the first to thanks. */
export const surveyFillScreen = <A extends { surveyCode: string }>(edition: FillEdition<A>) =>
  defineScreen({
    model: (args: A, close: Close<void>) => new SurveyFillModel<A>(edition, args, close),
    title: ({ survey }) => survey?.name ?? '',
    titleAtOnce: true,
    kind: 'form',
    top: ({ model }) =>
      !model.error && (
        <>
          <ProgressBar ratio={model.answers ? model.progress : 0} label={t(`${edition.texts}.question`)} />
          <p className={styles.count} data-key="survey_fill_screen_question_number">
            {t(`${edition.texts}.question`)}{' '}
            {model.answers && <b>{`${model.number}/${model.answers.questions.length}`}</b>}
          </p>
        </>
      ),
    actions: ({ model }) => model.answers && <edition.actions model={model as unknown as SurveyFillModel} />,
    body: ({ model }) => (
      <div className={styles.page}>
        <QuestionPage key={model.step} form={model.form} model={model.question} edition={edition} moved={model.moved} />
        {edition.last && model.isLast && (
          <WhenReady form={model.form}>
            <div className={styles.last}>
              <edition.last />
            </div>
          </WhenReady>
        )}
      </div>
    ),
    panel: ({ model }) => (
      <SubmitButton key={model.step} name="next_button" form={model.form}>
        {t(`${edition.texts}.${model.isLast ? 'send' : 'next'}`)}
      </SubmitButton>
    ),
  })
