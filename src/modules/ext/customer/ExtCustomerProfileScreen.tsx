import { combineLatest, defer } from 'rxjs'
import { CmsParametersRepository } from '../../../core/content/parameters'
import { NoDataError } from '../../../core/errors'
import { formatFullName } from '../../../core/format/address'
import { formatDate } from '../../../core/format/dates'
import { NavigationService } from '../../../core/navigation/navigationService'
import { ParametersService } from '../../../core/reference/parametersService'
import { RegistrationFormsRepository } from '../../../core/reference/registrationForms'
import { services } from '../../../core/services'
import { sideValue } from '../../../core/sideValue'
import { t } from '../../../core/translations/texts'
import { LabelRow } from '../../../core/ui/lists/LabelRow'
import { SectionCard } from '../../../core/ui/lists/SectionCard'
import { PageBody } from '../../../core/ui/screens/PageBody'
import { FactsSkeleton } from '../../../core/ui/screens/Skeletons'
import { defineScreen } from '../../../core/ui/screens/screen'
import { type Act, FreshScreenModel } from '../../../core/ui/screens/screenModel'
import { ViewKey } from '../../../core/ui/viewKey'
import { LocalAuthorizationService } from '../../authorization/localAuthorization'
import { BiometricLoginRow, LocalAuthorizationSwitchRow } from '../../authorization/SecuritySwitch'
import { AccountActions } from '../../customer/AccountActions'
import { type Customer, isFederatedCustomer } from '../../customer/customer'
import { CustomerService } from '../../customer/customerService'
import { customerBirthDateChange, customerNamesChange, customerPasswordChange } from '../../customer/routes'
import { StoreRows } from '../../home/settings/StoreRows'
import { ExtCustomerProfileIdentifierView } from '../identifiers/ProfileCard'
import styles from './ExtCustomerProfileScreen.module.css'

class ExtCustomerProfileScreenModel extends FreshScreenModel {
  customer!: Customer
  /** A birth date is given once. */
  lacksBirthDate = false
  /** The phone can ask who is holding it. */
  hasLock = false
  /** The app's page in the store. */
  storeLink: string | null = null

  override load() {
    const all = combineLatest([
      services.get(CustomerService).watchCustomer(),
      sideValue(services.get(RegistrationFormsRepository).watchForm(), null),
      services.get(ParametersService).watch('STORE_LINK_GOOGLE'),
      sideValue(
        defer(() => services.get(LocalAuthorizationService).isAvailable()),
        false,
      ),
    ])
    this.watch(all, ([customer, form, storeLink, hasLock]) => {
      if (!customer) throw new NoDataError('No member')
      const rule = form?.field('birthDate')
      this.customer = customer
      this.lacksBirthDate = !customer.birthDate && rule?.editable !== false
      this.storeLink = storeLink
      this.hasLock = hasLock
    })
  }

  override async refresh() {
    await Promise.all([
      services.get(CustomerService).refreshCustomer(),
      services.get(RegistrationFormsRepository).forms.refresh(),
      services.get(CmsParametersRepository).refreshParameter('STORE_LINK_GOOGLE', { force: true }),
    ])
  }

  readonly actFor: Act = (action) => this.act(action)
}

function Profile({ model }: { model: ExtCustomerProfileScreenModel }) {
  const { customer, lacksBirthDate, hasLock, storeLink } = model
  const { email, mobile } = customer.address ?? {}
  const navigation = services.get(NavigationService)
  return (
    <PageBody className={styles.profile}>
      <ViewKey value="customer_profile">
        <SectionCard title={t('ext.customer.profile.info.title')}>
          <LabelRow
            label={t('ext.customer.profile.info.full_name')}
            value={formatFullName(customer) || t('ext.customer.profile.info.full_name_add')}
            name="full_name_button"
            view="editable_item_tap_gesture"
            onClick={() => navigation.showSheet(customerNamesChange)}
          />
          <LabelRow
            label={t('customer.profile.info.birth_date')}
            value={customer.birthDate ? formatDate(customer.birthDate) : t('customer.profile.info.birth_date_add')}
            name="birth_date_button"
            view="screen_birth_date_button"
            onClick={
              lacksBirthDate ? () => navigation.showSheet(customerBirthDateChange, { pickerMode: 'sheet' }) : undefined
            }
          />
        </SectionCard>
        <ExtCustomerProfileIdentifierView number={customer.identifierNumber} />
        {!isFederatedCustomer(customer) && (
          <SectionCard title={t('ext.customer.profile.security.title')}>
            <LabelRow
              label={t('ext.customer.profile.security.password_change')}
              name="password_change_button"
              view="details_item_tap_gesture"
              onClick={() => navigation.showSheet(customerPasswordChange)}
            />
            <BiometricLoginRow label="ext.customer.profile.security.biometrics_login" />
            {hasLock && <LocalAuthorizationSwitchRow />}
          </SectionCard>
        )}
        <SectionCard title={t('ext.customer.profile.contact.title')}>
          <LabelRow
            label={t('ext.customer.profile.contact.email')}
            value={email || t('ext.customer.profile.contact.email_add')}
          />
          <LabelRow
            label={t('ext.customer.profile.contact.phone_number')}
            value={mobile || t('ext.customer.profile.contact.phone_number_add')}
          />
        </SectionCard>
        <SectionCard>
          <StoreRows link={storeLink} texts="ext.customer.profile.app" icons="ext" act={model.actFor} />
        </SectionCard>
        <AccountActions
          texts="ext.customer.profile"
          farewell={() => ({
            title: t('ext.customer.profile.delete_account_question.success.title'),
            message: t('ext.customer.profile.delete_account_question.success.message'),
          })}
          act={model.actFor}
        />
      </ViewKey>
    </PageBody>
  )
}

/** Who the member is here, with which card, and how he gets in. */
export const ExtCustomerProfileScreen = defineScreen({
  model: () => new ExtCustomerProfileScreenModel(),
  title: ({ customer }) => formatFullName(customer),
  briefStates: true,
  guest: { title: 'customer.more_menu.profile' },
  loading: () => <FactsSkeleton cards={[2, 1, 2, 2, 2]} />,
  body: Profile,
})
