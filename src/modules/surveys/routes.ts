import { dialog, route } from '../../core/navigation/route'

export const surveysList = route('surveysList')
export interface SurveyArguments {
  surveyCode: string
  marketingOfferCode?: string | null
}
/** One survey by its code. An offer that asks for it gives its own code too: the answers name it. */
export const surveyFill = route<SurveyArguments>('surveyFill')

export interface Visit {
  surveyCode: string
  /** The station that the member was at. */
  locationCode?: string | null
}
export const extSatisfactionSurveyFill = route<Visit>('extSatisfactionSurveyFill')
export const extSatisfactionSurvey = dialog<Visit>('extSatisfactionSurvey')
