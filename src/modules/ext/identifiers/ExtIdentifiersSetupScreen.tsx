import { showSuccessSheet } from '../../../core/dialogs/dialogs'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import { Picture } from '../../../core/ui/pictures/Picture'
import { defineScreen } from '../../../core/ui/screens/screen'
import { VyrScreenModel } from '../../../core/ui/screens/screenModel'
import type { Close } from '../../../core/ui/screens/sheet'
import { UserSessionService } from '../../authorization/userSessionService'
import { CustomerService } from '../../customer/customerService'
import { canLinkPartnerCard } from '../../identifiers/partnerCard'
import { openPartnerPage } from '../../identifiers/partnerPage'
import styles from './ExtIdentifiersSetupScreen.module.css'

class ExtIdentifiersSetupScreenModel extends VyrScreenModel {
  hasCard = false
  readonly #close: Close<boolean>

  constructor(close: Close<boolean>) {
    super()
    this.#close = close
  }

  override load() {
    this.watch(services.get(CustomerService).watchCustomer(), (customer) => {
      this.hasCard = !!customer?.identifierNumber
    })
  }

  async continueSteps() {
    const inside = services.get(UserSessionService).untilInside()
    this.#close(true)
    if (!this.hasCard) return
    await inside
    showSuccessSheet(t('ext.identifiers.add.success'))
  }

  /** It is an offer: whoever goes back has answered it. */
  override mayLeave() {
    this.#close(true)
    return false
  }
}

export const ExtIdentifiersSetupScreen = defineScreen({
  model: (_: void, close: Close<boolean>) => new ExtIdentifiersSetupScreenModel(close),
  title: () => '',
  public: true,
  kind: 'form',
  body: ({ model }) => (
    <div className={styles.offer}>
      <Picture name="ext/identifier_setup_logo" data-key="identifiers_setup_screen_setup_image" eager />
      <h1>{t('ext.identifiers.list.title')}</h1>
      <p data-key="identifiers_setup_screen_message_text">
        {t(model.hasCard ? 'ext.identifiers.setup.added' : 'ext.identifiers.setup.message')}
      </p>
    </div>
  ),
  panel: ({ model }) =>
    model.hasCard ? (
      <Button name="next_button" onClick={() => model.continueSteps()}>
        {t('ext.identifiers.setup.next')}
      </Button>
    ) : (
      <>
        {canLinkPartnerCard() && (
          <Button name="add_button" onClick={openPartnerPage}>
            {t('ext.identifiers.setup.add')}
          </Button>
        )}
        <Button name="skip_button" look="outlined" onClick={() => model.continueSteps()}>
          {t('ext.identifiers.setup.skip')}
        </Button>
      </>
    ),
})
