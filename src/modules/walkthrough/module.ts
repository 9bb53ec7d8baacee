import { type Module, page } from '../../core/module'
import { walkthrough } from './routes'

export const walkthroughModule: Module = {
  name: 'walkthrough',
  pages: [page(walkthrough, async () => (await import('./WalkthroughScreen')).WalkthroughScreen)],
}
