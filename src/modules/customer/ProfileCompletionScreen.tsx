import { combineLatest } from 'rxjs'
import { NoDataError } from '../../core/errors'
import { NavigationService } from '../../core/navigation/navigationService'
import {
  RegistrationFormsRepository,
  type VyrRegistrationFormDatabaseModel,
} from '../../core/reference/registrationForms'
import { services } from '../../core/services'
import { sideValue } from '../../core/sideValue'
import { t } from '../../core/translations/texts'
import { AddActionTile } from '../../core/ui/AddActionTile'
import { LabelRow } from '../../core/ui/lists/LabelRow'
import { SectionCard } from '../../core/ui/lists/SectionCard'
import { PageBody } from '../../core/ui/screens/PageBody'
import { FactsSkeleton } from '../../core/ui/screens/Skeletons'
import { defineScreen } from '../../core/ui/screens/screen'
import { FreshScreenModel } from '../../core/ui/screens/screenModel'
import { identifierAdd } from '../identifiers/routes'
import { addPaymentMethod } from '../payments/addPaymentMethod'
import { PaymentsRepository } from '../payments/paymentsRepository'
import type { Customer } from './customer'
import { CustomerService } from './customerService'
import { contactFacts, infoFacts, isEditable } from './memberFacts'
import { hasWholeAddress } from './profileCompletion'
import { customerAddressChange } from './routes'

class ProfileCompletionScreenModel extends FreshScreenModel {
  customer!: Customer
  form: VyrRegistrationFormDatabaseModel | null = null
  canPay = false
  isComplete = false

  override load() {
    const customers = services.get(CustomerService)
    const all = combineLatest([
      customers.watchCustomer(),
      sideValue(services.get(RegistrationFormsRepository).watchForm(), null),
      services.get(PaymentsRepository).watchMethods(),
    ])
    this.watch(all, ([customer, form, methods]) => {
      if (!customer) throw new NoDataError('No member')
      this.customer = customer
      this.form = form
      this.canPay = methods.length > 0
      this.isComplete = customers.profileCompletion(customer, this.canPay, form).complete
    })
  }

  override async refresh() {
    await Promise.all([
      services.get(CustomerService).refreshCustomer(),
      services.get(PaymentsRepository).refreshMethods(),
    ])
  }
}

const texts = 'customer.profile.completion'
const navigation = () => services.get(NavigationService)

function Missing({ model: { customer, form, canPay } }: { model: ProfileCompletionScreenModel }) {
  const add = t(`${texts}.add`)
  const section = (title: string, group: 'info' | 'contact') => {
    const missing = (group === 'info' ? infoFacts : contactFacts).filter(({ isGiven }) => !isGiven(customer))
    return (
      missing.length > 0 && (
        <SectionCard title={title}>
          {missing.map(({ text, name = text, properties, sheet }) => (
            <LabelRow
              key={text}
              label={t(`${texts}.${group}.${text}` as Parameters<typeof t>[0])}
              value={add}
              name={`${name}_add_button`}
              onClick={isEditable(form, properties) ? () => navigation().showSheet(sheet) : undefined}
            />
          ))}
        </SectionCard>
      )
    )
  }
  return (
    <PageBody>
      {section(t(`${texts}.info.section_title`), 'info')}
      {!customer.mainIdentifier && (
        <AddActionTile
          title={t(`${texts}.loyalty_cards.title`)}
          action={add}
          name="main_identifier_add_button"
          onClick={() => navigation().showSheet(identifierAdd)}
        />
      )}
      {!hasWholeAddress(customer, form) && (
        <AddActionTile
          title={t(`${texts}.address.title`)}
          action={add}
          name="address_add_button"
          onClick={() => navigation().showSheet(customerAddressChange)}
        />
      )}
      {!canPay && (
        <AddActionTile
          title={t(`${texts}.payment_method.title`)}
          action={add}
          name="payment_method_add_button"
          onClick={addPaymentMethod}
        />
      )}
      {section(t(`${texts}.contact.title`), 'contact')}
    </PageBody>
  )
}

/** What the member hasn't told yet, each with the way to do so. */
export const ProfileCompletionScreen = defineScreen({
  model: () => new ProfileCompletionScreenModel(),
  title: 'customer.profile.completion.title',
  titleAtOnce: true,
  empty: ({ isComplete }) =>
    isComplete && { text: 'customer.profile.completion.completed', picture: 'core/success_large' },
  loading: () => <FactsSkeleton cards={[2, 1, 1]} />,
  body: Missing,
})
