import { dialog, route } from '../../core/navigation/route'

export const surveysList = route('surveysList')
export const surveyFill = route<{ surveyCode: string; marketingOfferCode?: string }>('surveyFill')
export const extSatisfactionSurveyFill = route<{ surveyCode: string; locationCode?: string }>(
  'extSatisfactionSurveyFill',
)

export const extSatisfactionSurvey = dialog<{ surveyCode: string; locationCode?: string }>('extSatisfactionSurvey')
