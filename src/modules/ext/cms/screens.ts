import { contactUsScreen } from '../../cms/contactUsScreen'
import { faqDetailsScreen } from '../../cms/faqDetailsScreen'
import { faqScreen } from '../../cms/faqScreen'
import { contactMail } from './contactMail'

export const ExtFaqScreen = faqScreen({
  texts: 'ext.cms.faq',
  searchView: 'search_action',
  category: 'FAQ Category',
  itemKey: 'faq_item_tap_gesture',
})

export const ExtFaqDetailsScreen = faqDetailsScreen({ title: 'ext.cms.faq.title' })

export const ExtContactUsScreen = contactUsScreen({ texts: 'ext.cms.contact_us', mail: contactMail })
