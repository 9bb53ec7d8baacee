import { route, sheet } from '../../core/navigation/route'
import type { CmsFaqItemDatabaseModel } from './faqs'

export const page = route<{ alias: string }>('page')
export const htmlFile = route<{ fileId: string; title: string }>('htmlFile')
export const faq = route<{ alias: string }>('faq')
export const faqDetails = route<{ item: CmsFaqItemDatabaseModel }>('faqDetails')
export const contactUs = route('contactUs')
export const consent = route<{ title: string; alias: string }>('consent')
/** Answers true when the member accepts the text. */
export const consentAccept = route<{ title: string; alias: string; acceptLabel: string }, boolean>('consentAccept')
export const imagePreview = route<{ image: string | Blob; title?: string }>('imagePreview')

export const projectSelection = sheet('projectSelection', { draggable: false })
