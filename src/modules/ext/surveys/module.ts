import { type Module, page, sheetPage } from '../../../core/module'
import { ExtSurveysService } from '../../surveys/extSurveysService'
import { extSatisfactionSurvey, extSatisfactionSurveyFill, surveyFill, surveysList } from '../../surveys/routes'

export const extSurveysModule: Module = {
  name: 'ext/surveys',
  services: (services) => services.lazy(ExtSurveysService, () => new ExtSurveysService()),
  pages: [
    page(surveysList, async () => (await import('./ExtSurveysScreen')).ExtSurveysScreen),
    page(surveyFill, async () => (await import('./ExtSurveyFillScreen')).ExtSurveyFillScreen),
    page(
      extSatisfactionSurveyFill,
      async () => (await import('./ExtSatisfactionSurveyFillScreen')).ExtSatisfactionSurveyFillScreen,
    ),
  ],
  sheets: [
    sheetPage(extSatisfactionSurvey, async () => (await import('./satisfactionSurveyDialog')).satisfactionSurveyDialog),
  ],
}
