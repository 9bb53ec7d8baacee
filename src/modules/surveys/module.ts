import { type Module, page } from '../../core/module'
import { link, text } from '../../core/navigation/link'
import { BegunSurvey } from './begunSurvey'
import { surveyFill, surveysList } from './routes'
import { Survey } from './survey'

const platformScreens = () => import('./platformScreens')

export const surveysModule: Module = {
  name: 'surveys',
  models: [Survey, BegunSurvey],
  pages: [
    page(surveysList, async () => (await platformScreens()).SurveysScreen),
    page(surveyFill, async () => (await platformScreens()).SurveyFillScreen),
  ],
  links: [
    link({ path: '/surveys/unfilled', opens: surveysList }),
    link({ path: '/surveys/unfilled/*', opens: surveyFill, args: text('surveyCode') }),
  ],
}
