import { dialog, route } from '../../core/navigation/route'

export const surveysList = route('surveysList')
/** One survey by its code. An offer that asks for it gives its own code too: the answers name it. */
export const surveyFill = route<{ surveyCode: string; marketingOfferCode?: string }>('surveyFill')

interface Visit {
  surveyCode: string
  /** The station that the member was at. */
  locationCode?: string
}
export const extSatisfactionSurveyFill = route<Visit>('extSatisfactionSurveyFill')
export const extSatisfactionSurvey = dialog<Visit>('extSatisfactionSurvey')
