import type { Module } from '../../core/module'
import { link, text } from '../../core/navigation/link'
import { surveyFill, surveysList } from './routes'
import { Survey } from './survey'
import { SurveysRepository } from './surveysRepository'

export const surveysModule: Module = {
  name: 'surveys',
  services: (services) => services.lazy(SurveysRepository, () => new SurveysRepository()),
  models: [Survey],
  links: [
    link({ path: '/surveys/unfilled', opens: surveysList }),
    link({ path: '/surveys/unfilled/*', opens: surveyFill, args: text('surveyCode') }),
  ],
}
