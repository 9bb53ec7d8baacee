import type { Module } from '../../core/module'
import { link, text } from '../../core/navigation/link'
import { offerDetails, offersList } from './routes'

export const offersModule: Module = {
  name: 'offers',
  links: [
    link({ path: '/offers', opens: offersList }),
    link({ path: '/offers/*', opens: offerDetails, args: text('offerCode') }),
  ],
}
