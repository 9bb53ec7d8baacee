import type { Module } from '../../core/module'
import { link, text } from '../../core/navigation/link'
import { lotteriesList, lotteryDetails } from './routes'

export const lotteriesModule: Module = {
  name: 'lotteries',
  links: [
    link({ path: '/lotteries', opens: lotteriesList }),
    link({ path: '/lotteries/*', opens: lotteryDetails, args: text('code') }),
  ],
}
