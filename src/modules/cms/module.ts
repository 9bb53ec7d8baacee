import { type Module, page as pageOf, sheetPage } from '../../core/module'
import { link, text } from '../../core/navigation/link'
import { CmsCarouselDatabaseModel, CmsCarouselsRepository } from './carousels'
import { CmsFaqCategoryDatabaseModel, CmsFaqsRepository } from './faqs'
import { CmsNavigationDatabaseModel, CmsNavigationsRepository } from './navigations'
import { CmsPageDatabaseModel, CmsPagesRepository } from './pages'
import { CmsProjectDatabaseModel, CmsProjectsRepository } from './projects'
import {
  consent,
  consentAccept,
  contactUs,
  faq,
  faqDetails,
  htmlFile,
  imagePreview,
  page,
  projectSelection,
} from './routes'
import { CmsStoriesRepository, CmsStoryDatabaseModel } from './stories'

const screens = () => import('./screens')

const platformScreens = () => import('./platformScreens')

export const cmsModule: Module = {
  name: 'cms',
  services(services) {
    services.lazy(CmsProjectsRepository, () => new CmsProjectsRepository())
    services.lazy(CmsFaqsRepository, () => new CmsFaqsRepository())
    services.lazy(CmsNavigationsRepository, () => new CmsNavigationsRepository())
    services.lazy(CmsCarouselsRepository, () => new CmsCarouselsRepository())
    services.lazy(CmsPagesRepository, () => new CmsPagesRepository())
    services.lazy(CmsStoriesRepository, () => new CmsStoriesRepository())
  },
  models: [
    CmsProjectDatabaseModel,
    CmsNavigationDatabaseModel,
    CmsPageDatabaseModel,
    CmsFaqCategoryDatabaseModel,
    CmsCarouselDatabaseModel,
    CmsStoryDatabaseModel,
  ],
  pages: [
    pageOf(page, async () => (await import('./documentScreens')).PageScreen),
    pageOf(htmlFile, async () => (await import('./documentScreens')).HtmlFileScreen),
    pageOf(faq, async () => (await platformScreens()).FaqScreen),
    pageOf(faqDetails, async () => (await platformScreens()).FaqDetailsScreen),
    pageOf(contactUs, async () => (await platformScreens()).ContactUsScreen),
    pageOf(consent, async () => (await import('./documentScreens')).ConsentScreen),
    pageOf(consentAccept, async () => (await import('./documentScreens')).ConsentAcceptScreen),
    pageOf(imagePreview, async () => (await screens()).ImagePreviewScreen),
  ],
  sheets: [sheetPage(projectSelection, async () => (await screens()).projectSelectionSheet)],
  links: [
    link({ path: '/pages/*', opens: page, args: text('alias') }),
    link({
      path: '/html-files/*',
      opens: htmlFile,
      args: ({ last, query }) => ({ fileId: last, title: query.get('title') ?? '' }),
    }),
    link({ path: '/faqs/*', opens: faq, args: text('alias') }),
  ],
}
