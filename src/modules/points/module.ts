import type { Module } from '../../core/module'
import { link } from '../../core/navigation/link'
import { PointsBalance, PointsExpirationForecast } from './balance'
import { PointsRepository } from './pointsRepository'
import { points } from './routes'

export const pointsModule: Module = {
  name: 'points',
  services: (services) => services.lazy(PointsRepository, () => new PointsRepository()),
  models: [PointsBalance, PointsExpirationForecast],
  links: [link({ path: '/points', opens: points })],
}
