import { type Module, page, sheetPage } from '../../../core/module'
import { extSatisfactionSurvey, extSatisfactionSurveyFill, surveyFill, surveysList } from '../../surveys/routes'

const screens = () => import('./screens')

export const extSurveysModule: Module = {
  name: 'ext/surveys',
  pages: [
    page(surveysList, async () => (await screens()).ExtSurveysScreen),
    page(surveyFill, async () => (await screens()).ExtSurveyFillScreen),
    page(extSatisfactionSurveyFill, async () => (await screens()).ExtSatisfactionSurveyFillScreen),
  ],
  sheets: [sheetPage(extSatisfactionSurvey, async () => (await screens()).satisfactionSurveyDialog)],
}
