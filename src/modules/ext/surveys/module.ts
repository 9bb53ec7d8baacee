import type { Module } from '../../../core/module'
import { SurveysRepository } from '../../surveys/surveysRepository'

export const extSurveysModule: Module = {
  name: 'ext/surveys',
  services: (services) => services.lazy(SurveysRepository, () => new SurveysRepository('gateway')),
}
