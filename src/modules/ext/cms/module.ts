import { type Module, page } from '../../../core/module'
import { contactUs, faq, faqDetails } from '../../cms/routes'

export const extCmsModule: Module = {
  name: 'ext/cms',
  pages: [
    page(faq, async () => (await import('./ExtFaqScreen')).ExtFaqScreen),
    page(faqDetails, async () => (await import('./ExtFaqDetailsScreen')).ExtFaqDetailsScreen),
    page(contactUs, async () => (await import('./ExtContactUsScreen')).ExtContactUsScreen),
  ],
}
