import { LauncherService } from '../../core/device/launcher'
import { logger } from '../../core/device/logger'
import { showErrorDialog } from '../../core/dialogs/dialogs'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Card } from '../../core/ui/Card'
import { OwnWay } from '../../core/ui/html/openLink'
import { Picture } from '../../core/ui/pictures/Picture'
import { DetailSkeleton } from '../../core/ui/screens/Skeletons'
import { defineScreen } from '../../core/ui/screens/screen'
import { FreshScreenModel } from '../../core/ui/screens/screenModel'
import styles from './contactUsScreen.module.css'
import { DocumentView } from './DocumentView'
import { type Document, watchPage } from './documents'

const log = logger('ContactUsScreenModel')

interface Edition {
  texts: 'cms.contact_us' | 'ext.cms.contact_us'
  /** Makes of a link to an address the mail that support can work with; without it, the link serves as it is. */
  mail?: (link: string) => Promise<string>
}

class ContactUsScreenModel extends FreshScreenModel {
  page: Document | null = null
  readonly #mail: Edition['mail']

  constructor({ mail }: Edition) {
    super()
    this.#mail = mail
  }

  override load() {
    this.watch(watchPage('contact'), (page) => {
      this.page = page
    })
  }

  readonly openLink = (link: string) => {
    const mail = this.#mail
    if (!mail || !/^mailto:/i.test(link)) return false
    this.act(() => this.#write(link, mail))
    return true
  }

  async #write(link: string, mail: (link: string) => Promise<string>) {
    const launcher = services.get(LauncherService)
    try {
      launcher.launchUrl(await mail(link))
    } catch (error) {
      log.severe('Contact us email template generate error', error)
      showErrorDialog(error).then(() => launcher.launchUrl(link))
    }
  }
}

const ContactUs = ({ model, texts }: { model: ContactUsScreenModel; texts: Edition['texts'] }) => (
  <div className={styles.page}>
    <Picture name="cms/contact_us" className={styles.picture} data-key="contact_us_screen_header_image" />
    <Card className={styles.message} data-key="contact_us_screen_message_text">
      {t(`${texts}.message`)}
    </Card>
    <OwnWay value={model.openLink}>
      <DocumentView document={model.page!} />
    </OwnWay>
  </div>
)

export const contactUsScreen = (edition: Edition) =>
  defineScreen({
    model: () => new ContactUsScreenModel(edition),
    title: `${edition.texts}.title`,
    public: true,
    kind: 'form',
    loading: () => <DetailSkeleton wide />,
    body: ({ model }) => <ContactUs model={model} texts={edition.texts} />,
  })
