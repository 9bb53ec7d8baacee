// Loaded together when the first of them opens: with poor reception, the way on needs no more files.
export { ExtSatisfactionSurveyFillScreen } from './ExtSatisfactionSurveyFillScreen'
export { ExtSurveyFillScreen } from './ExtSurveyFillScreen'
export { ExtSurveysScreen } from './ExtSurveysScreen'
export { satisfactionSurveyDialog } from './satisfactionSurveyDialog'
