import { type Module, page } from '../../../core/module'
import { lotteriesList, lotteryDetails } from '../../lotteries/routes'

export const extLotteriesModule: Module = {
  name: 'ext/lotteries',
  pages: [
    page(lotteriesList, async () => (await import('./ExtLotteriesScreen')).ExtLotteriesScreen),
    page(lotteryDetails, async () => (await import('./ExtLotteryDetailsScreen')).ExtLotteryDetailsScreen),
  ],
}
