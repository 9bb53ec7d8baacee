import { firstValueFrom } from 'rxjs'
import { services } from '../../core/services'
import { CloseButton } from '../../core/ui/CloseButton'
import { sortSection } from '../../core/ui/filters/sortSection'
import { marketingOffer, surveyFillScreen } from './surveyFillScreen'
import { SurveysRepository } from './surveysRepository'
import { surveysScreen } from './surveysScreen'
import { surveysSearch } from './surveysSearch'

const sorts = 'surveys.list.filters.sorts'

export const SurveysScreen = surveysScreen({
  texts: 'surveys',
  filter: () => ({
    name: 'SurveysFilter',
    sections: [
      sortSection('SurveysSorts', `${sorts}.title`, [
        {
          label: `${sorts}.defaults`,
          sort: [
            ['name', 'asc'],
            ['code', 'asc'],
          ],
        },
        { label: `${sorts}.name_asc`, sort: [['name', 'asc']] },
        { label: `${sorts}.name_desc`, sort: [['name', 'desc']] },
        {
          label: `${sorts}.end_date_desc`,
          sort: [
            ['endDate', 'asc'],
            ['code', 'asc'],
          ],
        },
      ]),
    ],
    count: async (query) => (await firstValueFrom(services.get(SurveysRepository).watchUnfilled(query))).length,
  }),
  search: surveysSearch,
  inColumns: true,
})

export const SurveyFillScreen = surveyFillScreen({
  type: 'Survey',
  texts: 'surveys.fill',
  anyDay: true,
  context: marketingOffer,
  submit: (answers) => services.get(SurveysRepository).submitSurvey(answers),
  alreadyFilled: 'surveys.fill.already_filled',
  notes: ({ required }) => ({ above: required && 'surveys.fill.mandatory' }),
  numberedScale: true,
  key: 'survey_question',
  fieldName: (kind) => (kind === 'text' ? undefined : `${kind}_field`),
  // On the first question the way back leads out.
  actions: ({ model }) => !model.isFirst && <CloseButton close={() => model.cancel()} />,
})
