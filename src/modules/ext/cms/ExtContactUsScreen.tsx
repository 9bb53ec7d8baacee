import { LauncherService } from '../../../core/device/launcher'
import { logger } from '../../../core/device/logger'
import { showErrorDialog } from '../../../core/dialogs/dialogs'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Card } from '../../../core/ui/Card'
import { OwnWay } from '../../../core/ui/html/openLink'
import { Picture } from '../../../core/ui/pictures/Picture'
import { DetailSkeleton } from '../../../core/ui/screens/Skeletons'
import { defineScreen } from '../../../core/ui/screens/screen'
import { VyrScreenModel } from '../../../core/ui/screens/screenModel'
import { DocumentView } from '../../cms/DocumentView'
import { type Document, watchPage } from '../../cms/documents'
import { contactMail } from './contactMail'
import styles from './ExtContactUsScreen.module.css'

const log = logger('ExtContactUsScreenModel')

class ExtContactUsScreenModel extends VyrScreenModel {
  page: Document | null = null

  override load() {
    this.watch(watchPage('contact'), (page) => {
      this.page = page
    })
  }

  readonly openLink = (link: string) => {
    const isMail = /^mailto:/i.test(link)
    if (isMail) this.act(() => this.#write(link))
    return isMail
  }

  async #write(link: string) {
    const launcher = services.get(LauncherService)
    try {
      launcher.launchUrl(await contactMail(link))
    } catch (error) {
      log.severe('Contact us email template generate error', error)
      showErrorDialog(error).then(() => launcher.launchUrl(link))
    }
  }
}

const ContactUs = ({ model }: { model: ExtContactUsScreenModel }) => (
  <div className={styles.page}>
    <Picture name="cms/contact_us" className={styles.picture} />
    <Card className={styles.message}>{t('ext.cms.contact_us.message')}</Card>
    <OwnWay value={model.openLink}>
      <DocumentView document={model.page!} />
    </OwnWay>
  </div>
)

export const ExtContactUsScreen = defineScreen({
  model: () => new ExtContactUsScreenModel(),
  title: 'ext.cms.contact_us.title',
  public: true,
  kind: 'form',
  loading: () => <DetailSkeleton wide />,
  body: ContactUs,
})
