import type { Module } from '../../core/module'
import { link, text } from '../../core/navigation/link'
import { surveyFill, surveysList } from './routes'

export const surveysModule: Module = {
  name: 'surveys',
  links: [
    link({ path: '/surveys/unfilled', opens: surveysList }),
    link({ path: '/surveys/unfilled/*', opens: surveyFill, args: text('surveyCode') }),
  ],
}
