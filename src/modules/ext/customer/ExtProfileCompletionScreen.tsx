import { combineLatest } from 'rxjs'
import { NoDataError } from '../../../core/errors'
import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { AddActionTile } from '../../../core/ui/AddActionTile'
import { PageBody } from '../../../core/ui/screens/PageBody'
import { FactsSkeleton } from '../../../core/ui/screens/Skeletons'
import { defineScreen } from '../../../core/ui/screens/screen'
import { FreshScreenModel } from '../../../core/ui/screens/screenModel'
import { CustomerService } from '../../customer/customerService'
import { customerNamesChange } from '../../customer/routes'
import { canLinkPartnerCard } from '../../identifiers/partnerCard'
import { openPartnerPage } from '../../identifiers/partnerPage'
import { addPaymentMethod } from '../../payments/addPaymentMethod'
import { PaymentsRepository } from '../../payments/paymentsRepository'
import styles from './ExtProfileCompletionScreen.module.css'

class ExtProfileCompletionScreenModel extends FreshScreenModel {
  missing = { name: false, card: false, paymentMethod: false }

  override load() {
    const all = combineLatest([
      services.get(CustomerService).watchCustomer(),
      services.get(PaymentsRepository).watchMethods(),
    ])
    this.watch(all, ([customer, methods]) => {
      if (!customer) throw new NoDataError('No member')
      const { firstName, lastName, identifierNumber } = customer
      this.missing = {
        name: !firstName || !lastName,
        card: identifierNumber === null && canLinkPartnerCard(),
        paymentMethod: !methods.length,
      }
    })
  }

  override async refresh() {
    await Promise.all([
      services.get(CustomerService).refreshCustomer(),
      services.get(PaymentsRepository).refreshMethods(),
    ])
  }
}

function Missing({ model: { missing } }: { model: ExtProfileCompletionScreenModel }) {
  const navigation = services.get(NavigationService)
  const action = t('ext.customer.profile.completion.add')
  return (
    <PageBody className={styles.missing}>
      {missing.name && (
        <section>
          <h2>{t('ext.customer.profile.completion.info.section_title')}</h2>
          <AddActionTile
            title={t('ext.customer.profile.completion.info.full_name')}
            action={action}
            name="full_name_add_button"
            onClick={() => navigation.showSheet(customerNamesChange)}
          />
        </section>
      )}
      {missing.card && (
        <AddActionTile
          title={t('ext.customer.profile.completion.loyalty_cards.title')}
          action={action}
          name="main_identifier_add_button"
          onClick={openPartnerPage}
        />
      )}
      {missing.paymentMethod && (
        <AddActionTile
          title={t('ext.customer.profile.completion.payment_method.title')}
          action={action}
          name="payment_method_add_button"
          onClick={addPaymentMethod}
        />
      )}
    </PageBody>
  )
}

export const ExtProfileCompletionScreen = defineScreen({
  model: () => new ExtProfileCompletionScreenModel(),
  title: 'ext.customer.profile.completion.title',
  briefStates: true,
  empty: ({ missing }) =>
    !Object.values(missing).includes(true) && {
      text: 'ext.customer.profile.completion.completed',
      picture: 'core/success_large',
    },
  loading: () => <FactsSkeleton cards={[2, 1, 1]} />,
  body: Missing,
})
