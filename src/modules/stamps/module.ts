import { type Module, page } from '../../core/module'
import { link, text } from '../../core/navigation/link'
import { stampDetails, stampsList } from './routes'
import { Stamp } from './stamp'

const platformScreens = () => import('./platformScreens')

export const stampsModule: Module = {
  name: 'stamps',
  models: [Stamp],
  pages: [
    page(stampsList, async () => (await platformScreens()).StampsScreen),
    page(stampDetails, async () => (await platformScreens()).StampDetailsScreen),
  ],
  links: [
    link({ path: '/stamps', opens: stampsList }),
    link({ path: '/stamps/*', opens: stampDetails, args: text('code') }),
  ],
}
