import { type Module, page } from '../../../core/module'
import { lotteriesList, lotteryDetails } from '../../lotteries/routes'

const screens = () => import('./screens')

export const extLotteriesModule: Module = {
  name: 'ext/lotteries',
  pages: [
    page(lotteriesList, async () => (await screens()).ExtLotteriesScreen),
    page(lotteryDetails, async () => (await screens()).ExtLotteryDetailsScreen),
  ],
}
