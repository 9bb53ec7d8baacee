import { contactUsScreen } from './contactUsScreen'
import { faqDetailsScreen } from './faqDetailsScreen'
import { faqScreen } from './faqScreen'

export const FaqScreen = faqScreen({
  texts: 'cms.faq',
  searchView: 'search_button',
  category: 'FAQ category',
  listKey: 'faq_screen_list',
  short: true,
})

export const FaqDetailsScreen = faqDetailsScreen({ title: 'cms.faq.title' })

export const ContactUsScreen = contactUsScreen({ texts: 'cms.contact_us' })
