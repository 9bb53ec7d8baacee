import { type Module, page } from '../../../core/module'
import { contactUs, faq, faqDetails } from '../../cms/routes'

const screens = () => import('./screens')

export const extCmsModule: Module = {
  name: 'ext/cms',
  pages: [
    page(faq, async () => (await screens()).ExtFaqScreen),
    page(faqDetails, async () => (await screens()).ExtFaqDetailsScreen),
    page(contactUs, async () => (await screens()).ExtContactUsScreen),
  ],
}
