import { type Module, page } from '../../core/module'
import { link } from '../../core/navigation/link'
import { PointsBalance, PointsExpirationForecast } from './balance'
import { PointsOperationPackage } from './operationPackage'
import { points, pointsOperation } from './routes'

const screens = () => import('./screens')

export const pointsModule: Module = {
  name: 'points',
  models: [PointsBalance, PointsExpirationForecast, PointsOperationPackage],
  pages: [
    page(points, async () => (await screens()).PointsScreen),
    page(pointsOperation, async () => (await screens()).PointsOperationScreen),
  ],
  links: [link({ path: '/points', opens: points })],
}
