import type { Module } from '../../core/module'
import { link, text } from '../../core/navigation/link'
import { LotteriesRepository } from './lotteriesRepository'
import { Lottery } from './lottery'
import { lotteriesList, lotteryDetails } from './routes'

export const lotteriesModule: Module = {
  name: 'lotteries',
  services: (services) => services.lazy(LotteriesRepository, () => new LotteriesRepository()),
  models: [Lottery],
  links: [
    link({ path: '/lotteries', opens: lotteriesList }),
    link({ path: '/lotteries/*', opens: lotteryDetails, args: text('code') }),
  ],
}
