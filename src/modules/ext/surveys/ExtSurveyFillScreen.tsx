import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import { marketingOffer, surveyFillScreen } from '../../surveys/surveyFillScreen'
import { SurveysRepository } from '../../surveys/surveysRepository'

export const ExtSurveyFillScreen = surveyFillScreen({
  type: 'Survey',
  texts: 'ext.surveys.fill',
  context: marketingOffer,
  submit: (answers) => services.get(SurveysRepository).submitSurvey(answers),
  alreadyFilled: 'ext.surveys.fill.already_filled',
  notes: ({ required }) => ({ above: required && 'ext.surveys.fill.mandatory' }),
  numberedScale: true,
  scaleInRow: true,
  alwaysPictures: true,
  key: 'survey_question',
  fieldName: (kind) => (kind === 'text' ? 'text_field' : `${kind}_answer_field`),
  rowKey: (row) => `survey_question_${row}`,
  actions: ({ model }) => (
    <Button look="text" small name="cancel_button" onClick={() => model.cancel()}>
      {t('ext.surveys.fill.cancel')}
    </Button>
  ),
})
