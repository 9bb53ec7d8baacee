import type { Module } from '../../../core/module'
import { PointsRepository } from '../../points/pointsRepository'

export const extPointsModule: Module = {
  name: 'ext/points',
  services: (services) => services.lazy(PointsRepository, () => new PointsRepository('gateway')),
}
