import { type Module, page } from '../../core/module'
import { link, text } from '../../core/navigation/link'
import { stampDetails, stampsList } from './routes'
import { Stamp } from './stamp'
import { StampsRepository } from './stampsRepository'

const platformScreens = () => import('./platformScreens')

export const stampsModule: Module = {
  name: 'stamps',
  services: (services) => services.lazy(StampsRepository, () => new StampsRepository()),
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
