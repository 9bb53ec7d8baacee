import { type Module, page } from '../../../core/module'
import { walkthrough } from '../../walkthrough/routes'

export const extWalkthroughModule: Module = {
  name: 'ext/walkthrough',
  pages: [page(walkthrough, async () => (await import('./ExtWalkthroughScreen')).ExtWalkthroughScreen)],
}
