import type { Module } from '../../core/module'
import { PointsBalance, PointsExpirationForecast } from './balance'
import { PointsRepository } from './pointsRepository'

export const pointsModule: Module = {
  name: 'points',
  services: (services) => services.lazy(PointsRepository, () => new PointsRepository()),
  models: [PointsBalance, PointsExpirationForecast],
}
