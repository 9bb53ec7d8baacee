import { services } from '../../core/services'
import { fitting, type SearchSource } from '../../core/ui/lists/searchSource'
import { SurveyCard } from './SurveyCard'
import { startSurvey } from './startSurvey'
import type { Survey } from './survey'
import { SurveysRepository } from './surveysRepository'

/** Finds what the list of surveys shows. */
export const surveysSearch: SearchSource<Survey> = {
  key: 'SurveysSearch',
  about: () => ({ type: 'Surveys search' }),
  title: 'surveys.list.search.title',
  search: (text) => services.get(SurveysRepository).watchUnfilled().pipe(fitting(text)),
  refresh: () => services.get(SurveysRepository).refreshSurveys(),
  id: ({ code }) => code,
  label: ({ name }) => name ?? '',
  open: (survey) => startSurvey(survey, 'surveys.fill'),
  card: (survey) => <SurveyCard survey={survey} texts="surveys.fill" name="surveys_search_item_tap" />,
}
