import { VyrPrivateImagesService } from '../../core/files/stores'
import { services } from '../../core/services'
import { Form } from '../../core/ui/fields/form'
import { FormValidators } from '../../core/ui/fields/formValidators'
import type { Examples } from '../../gallery/examples'
import { QuestionPage } from './QuestionPage'
import { QuestionFormModel } from './questionFormModel'
import { SurveyCard } from './SurveyCard'
import { Survey, SurveyAnswerChoice, SurveyQuestion } from './survey'
import type { SurveyEdition } from './surveyEdition'

const rules = { parameter: async () => null, passwordPolicies: async () => [] }
services.lazy(FormValidators, () => new FormValidators(rules))
// No picture here has a file.
services.lazy(VyrPrivateImagesService, () => ({}) as VyrPrivateImagesService)

const edition: SurveyEdition = {
  texts: 'surveys.fill',
  notes: ({ required }) => ({ above: required && 'surveys.fill.mandatory' }),
  numberedScale: true,
  scaleInRow: true,
  alwaysPictures: true,
  key: 'survey_question',
  fieldName: (kind) => `${kind}_field`,
}
const answerChoices = ['Super E10', 'Diesel', 'Strom aus der Säule an unserer Station'].map(
  (name, id) => new SurveyAnswerChoice({ id, name }),
)

/** As it stands there after a tap on “Weiter”. */
function question(asked: Partial<SurveyQuestion>, answer?: unknown) {
  const model = new QuestionFormModel(new SurveyQuestion({ question: 'Was tankst du?', required: true, ...asked }))
  if (answer) model.field.value = answer
  model.field.check()
  return <QuestionPage form={new Form(() => {})} model={model} edition={edition} moved={false} />
}

export default {
  'Survey in a list': (
    <SurveyCard
      survey={new Survey({ code: 'APP', name: 'Wie gefällt dir die App?', endDate: new Date(2027, 1, 28) })}
      texts="surveys.fill"
    />
  ),
  'Question with a scale': question({ displayMode: 'NPS' }, '10'),
  'Question with one choice': question({ type: 'L', answerChoices }, answerChoices[1]),
  'Question with several choices and pictures': question({ type: 'M', answerChoices }, [answerChoices[2]]),
  'Question with several choices, none made': question({ type: 'M', answerChoices }),
  'Question for yes or no': question({ type: 'B' }),
  'Question for a number': question({ type: 'R' }, '6,5 l'),
  'Question for a long text': question({ type: 'T', required: false }),
  'Question for a date': question({ type: 'D' }),
  'Question of an unknown kind': question({ type: 'DRAWING' }),
} satisfies Examples
