import { type Module, page } from '../../../core/module'
import { contactUs, faq, faqDetails } from '../../cms/routes'

export const extCmsModule: Module = {
  name: 'ext/cms',
  pages: [
    page(faq, async () => (await import('./screens')).ExtFaqScreen),
    page(faqDetails, async () => (await import('./screens')).ExtFaqDetailsScreen),
    page(contactUs, async () => (await import('./screens')).ExtContactUsScreen),
  ],
}
