import { showErrorDialog } from '../../core/dialogs/dialogs'
import { NoDataError } from '../../core/errors'
import { checkMember } from '../../core/navigation/checkMember'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Card } from '../../core/ui/Card'
import { Picture, type PictureName } from '../../core/ui/pictures/Picture'
import { defineScreen } from '../../core/ui/screens/screen'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import { waitBriefly } from '../../core/waitBriefly'
import { beginAtPump, isMember } from './openRefueling'
import styles from './RefuelingInitScreen.module.css'
import { RefuelingRepository } from './refuelingRepository'
import { refuelingIndoorInit, refuelingInit } from './routes'
import { pageOf } from './runningRefueling'

const navigation = () => services.get(NavigationService)

export class RefuelingInitScreenModel extends VyrScreenModel {
  /** Whoever fuels already goes on with that. From what he hasn't paid at the till, the way back leads to the choice. */
  override async load() {
    if (!isMember()) return
    const refueling = services.get(RefuelingRepository)
    // Without an answer he can choose all the same.
    const [settings, pending] = await Promise.all([
      waitBriefly(refueling.watchSettings()),
      waitBriefly(refueling.watchPendingRefueling()),
    ])
    if (settings === null) throw new NoDataError('No refuelling settings')
    if (!pending || this.isDisposed) return
    // After a reload another page may lie over this one: there he goes on.
    const top = navigation()
      .layers()
      .findLast((layer) => 'route' in layer)
    if (top?.route.name !== refuelingInit.name) return
    await navigation().openPage({ ...pageOf(pending), place: pending.isRunning ? 'insteadOfTop' : 'onTop' })
  }
}

const openPump = () =>
  beginAtPump({
    progressText: t('refueling.init.location_detection.progress'),
    foundText: t('refueling.init.location_detection.found'),
    notFoundText: t('refueling.init.location_detection.not_found'),
    showChooseButton: true,
  })

const openShop = () => navigation().pushNamed(refuelingIndoorInit)

interface OptionProps {
  of: 'pump' | 'shop'
  picture: PictureName
  open: () => Promise<unknown>
}

const RefuelingOptionCard = ({ of, picture, open }: OptionProps) => (
  <Card
    className={styles.option}
    name={`refueling_${of}_item_tap`}
    data-key={`refueling_init_screen_${of}_item`}
    onClick={() => checkMember(t('refueling.guest.message')) && open().catch(showErrorDialog)}
  >
    <Picture name={picture} size={125} />
    <span>
      <strong>{t(`refueling.init.${of}.title`)}</strong>
      <span>{t(`refueling.init.${of}.message`)}</span>
    </span>
  </Card>
)

/** At the pump or at the till. */
export const RefuelingInitScreen = defineScreen({
  model: () => new RefuelingInitScreenModel(),
  title: 'refueling.init.bar_title',
  public: true,
  body: () => (
    <div className={styles.choice}>
      <h2>{t('refueling.init.title')}</h2>
      <RefuelingOptionCard of="pump" picture="refueling/pump_image" open={openPump} />
      <RefuelingOptionCard of="shop" picture="refueling/indoor_image" open={openShop} />
    </div>
  ),
})
