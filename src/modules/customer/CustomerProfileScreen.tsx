import { catchError, combineLatest, of } from 'rxjs'
import { NoDataError } from '../../core/errors'
import { formatAddress, formatFullName } from '../../core/format/address'
import { formatCardNumber } from '../../core/format/cardNumber'
import { NavigationService } from '../../core/navigation/navigationService'
import { AttributesRepository } from '../../core/reference/attributes'
import { DictionariesRepository } from '../../core/reference/dictionaries'
import {
  RegistrationFormsRepository,
  type VyrRegistrationFormDatabaseModel,
} from '../../core/reference/registrationForms'
import { SecurityQuestionsRepository } from '../../core/reference/securityQuestions'
import { services } from '../../core/services'
import { sideValue } from '../../core/sideValue'
import { t } from '../../core/translations/texts'
import { Bone } from '../../core/ui/Bone'
import { Button } from '../../core/ui/Button'
import { ChooseCard } from '../../core/ui/ChooseCard'
import { LabelRow } from '../../core/ui/lists/LabelRow'
import { SectionCard } from '../../core/ui/lists/SectionCard'
import { ProgressBar } from '../../core/ui/ProgressBar'
import { Icon } from '../../core/ui/pictures/Icon'
import { PageBody } from '../../core/ui/screens/PageBody'
import { FactsSkeleton } from '../../core/ui/screens/Skeletons'
import { defineScreen } from '../../core/ui/screens/screen'
import { type Act, FreshScreenModel } from '../../core/ui/screens/screenModel'
import { TapArea } from '../../core/ui/TapArea'
import { BiometricLoginRow, LocalAuthorizationSwitchRow } from '../authorization/SecuritySwitch'
import type { Identifier } from '../identifiers/identifier'
import { IdentifiersRepository } from '../identifiers/identifiersRepository'
import { identifierAdd, identifiers } from '../identifiers/routes'
import { addPaymentMethod } from '../payments/addPaymentMethod'
import { byUse } from '../payments/describePaymentMethod'
import { PaymentMethodLabel } from '../payments/PaymentMethodLabel'
import type { PaymentMethod } from '../payments/paymentMethod'
import { PaymentsRepository } from '../payments/paymentsRepository'
import { paymentMethodDetails, paymentMethodsList } from '../payments/routes'
import { AccountActions } from './AccountActions'
import { AddressText } from './AddressText'
import { AvatarButton, uploadAvatar } from './AvatarButton'
import { watchShownAttributes } from './attributes/shownAttributes'
import styles from './CustomerProfileScreen.module.css'
import type { Customer } from './customer'
import { CustomerService } from './customerService'
import { contactFacts, infoFacts, isEditable, type Names } from './memberFacts'
import { mandatoryParts, type ProfileCompletion } from './profileCompletion'
import {
  customerAddressChange,
  customerAttributes,
  customerPasswordChange,
  customerProfileCompletion,
  customerSecurityQuestions,
} from './routes'
import { SocialAccounts } from './SocialAccounts'

type Arguments = { photo: File } | void

class CustomerProfileScreenModel extends FreshScreenModel {
  customer!: Customer
  form: VyrRegistrationFormDatabaseModel | null = null
  names: Names = { titles: null, genders: null }
  hasAttributes = false
  hasSecurityQuestions = false
  /** Beside the main one. */
  cards: readonly Identifier[] = []
  avatar: string | null = null
  /** undefined: they are on their way, null: they can't be had. */
  paymentMethods: readonly PaymentMethod[] | null | undefined
  completion!: ProfileCompletion
  #photo: File | null

  constructor(args: Arguments) {
    super()
    this.#photo = args?.photo ?? null
  }

  override load() {
    const customers = services.get(CustomerService)
    const { dictionary } = services.get(DictionariesRepository)
    const all = combineLatest({
      customer: customers.watchCustomer(),
      titles: sideValue(dictionary.watch('TITLES'), null),
      genders: sideValue(dictionary.watch('GENDERS'), null),
      attributes: sideValue(watchShownAttributes(), []),
      cards: sideValue(services.get(IdentifiersRepository).watchIdentifiers(), []),
      form: sideValue(services.get(RegistrationFormsRepository).watchForm(), null),
      questions: sideValue(services.get(SecurityQuestionsRepository).questions.watch(), []),
      avatar: sideValue(customers.watchAvatar(), null),
      methods: sideValue(
        services
          .get(PaymentsRepository)
          .watchMethods()
          .pipe(catchError(() => of(null))),
        undefined,
      ),
    })
    this.watch(all, ({ customer, titles, genders, attributes, cards, form, questions, avatar, methods }) => {
      if (!customer) throw new NoDataError('No member')
      this.customer = customer
      this.form = form
      this.names = { titles, genders }
      this.hasAttributes = attributes.length > 0
      this.hasSecurityQuestions = questions.length > 0
      this.cards = cards
        .filter(({ identifierNo }) => identifierNo !== customer.mainIdentifier)
        .toSorted((a, b) => b.id - a.id)
      this.avatar = avatar?.avatar ?? null
      this.paymentMethods = methods
      // Nobody reads that he lacks what may be there.
      this.completion = customers.profileCompletion(customer, methods?.length !== 0, form)
      this.#finishPhoto()
    })
  }

  override async refresh() {
    const customers = services.get(CustomerService)
    await Promise.allSettled([
      customers.refreshCustomer(),
      customers.refreshAvatar(),
      services.get(IdentifiersRepository).refreshIdentifiers(),
      services.get(DictionariesRepository).dictionary.refresh('TITLES'),
      services.get(AttributesRepository).attributes.refresh('C'),
      services.get(SecurityQuestionsRepository).questions.refresh(),
      services.get(RegistrationFormsRepository).forms.refresh(),
      services.get(PaymentsRepository).refreshMethods(),
    ])
    // What couldn't be had when the page opened may be there now.
    this.reload({ quietly: true })
  }

  readonly actFor: Act = (action) => this.act(action)

  isEditable(...properties: string[]) {
    return isEditable(this.form, properties)
  }

  /** The system had ended the app while the member chose his photo. */
  #finishPhoto() {
    const photo = this.#photo
    this.#photo = null
    if (photo) uploadAvatar(photo, this.actFor)
  }
}

type Props = { model: CustomerProfileScreenModel }
const navigation = () => services.get(NavigationService)

function Head({ model: { avatar, completion, actFor } }: Props) {
  const label = t('customer.profile.completion.progress')
  return (
    <div className={styles.head}>
      <AvatarButton avatar={avatar} act={actFor} />
      {!completion.complete && (
        <>
          <ProgressBar ratio={completion.ratio} label={label} />
          <p>
            {label} <b>{Math.round(completion.ratio * 100)}%</b>
          </p>
          <Button
            look="text"
            small
            name="complete_profile_button"
            onClick={() => navigation().pushNamed(customerProfileCompletion)}
          >
            {t('customer.profile.completion.complete')}
          </Button>
        </>
      )}
    </div>
  )
}

function Facts({ model: { customer, names, form }, of: facts }: Props & { of: 'info' | 'contact' }) {
  const rows = facts === 'info' ? infoFacts : contactFacts
  return rows.map(({ text, name = text, view = text, isGiven, read, properties, sheet }) => {
    const value = read(customer, names)
    const unconfirmed = text === 'email' && !!value && customer.emailConfirmed === false
    const key = `customer.profile.${facts}.${text}` as Parameters<typeof t>[0]
    return (
      <LabelRow
        key={text}
        label={t(key)}
        value={
          <span className={styles.value}>
            {text === 'email' && value && customer.emailConfirmed !== null && (
              <Icon name={unconfirmed ? 'customer/email_unconfirmed' : 'customer/email_confirmed'} size={20} />
            )}
            {value || (!isGiven(customer) && t(`${key}_add` as typeof key))}
          </span>
        }
        alert={unconfirmed}
        name={`${name}_button`}
        view={`${view}_button`}
        onClick={isEditable(form, properties) ? () => navigation().showSheet(sheet) : undefined}
      />
    )
  })
}

function Cards({ model }: Props) {
  const { mainIdentifier } = model.customer
  return (
    <SectionCard title={t('customer.profile.loyalty_cards.title')}>
      {mainIdentifier && (
        <LabelRow
          label={t('customer.profile.loyalty_cards.virtual')}
          value={formatCardNumber(mainIdentifier)}
          name="main_identifier_button"
          view="main_identifier_button"
          onClick={model.isEditable('identifierNo') ? () => navigation().showSheet(identifiers) : undefined}
        />
      )}
      {model.cards.map(({ id, identifierNo }) => (
        <LabelRow
          key={id}
          label={t('customer.profile.loyalty_cards.plastic')}
          value={identifierNo && formatCardNumber(identifierNo)}
        />
      ))}
      <LabelRow
        label={t('customer.profile.loyalty_cards.add')}
        name="add_identifier_button"
        view="add_identifier_button"
        onClick={() => navigation().showSheet(identifierAdd)}
      />
    </SectionCard>
  )
}

function DeliveryAddress({ model }: Props) {
  const { address } = model.customer
  // What it has besides is the town where he lives.
  const options = { includePostalCode: true, includeCountry: true, includeRegion: true }
  const parts = Object.keys(mandatoryParts).map((part) => `address.${part}`)
  return (
    <ChooseCard
      title={t('customer.profile.address.title')}
      addLabel={t('customer.profile.address.add')}
      changeText="customer.profile.address.change"
      choose={model.isEditable(...parts) ? () => navigation().showSheet(customerAddressChange) : undefined}
      name="address_change_button"
    >
      {address && formatAddress(address, options) && <AddressText address={address} options={options} />}
    </ChooseCard>
  )
}

/** The one that pays unless the member says otherwise. */
function UsualPayment({ model: { paymentMethods } }: Props) {
  const title = t('customer.profile.payment_method.title')
  if (paymentMethods === null) return null
  if (!paymentMethods)
    return (
      <SectionCard title={title}>
        <Bone height={64} />
      </SectionCard>
    )
  const [paymentMethod] = paymentMethods.toSorted(byUse)
  return (
    <ChooseCard
      title={title}
      addLabel={t('customer.profile.payment_method.add')}
      changeText="customer.profile.payment_method.change"
      choose={() => (paymentMethod ? navigation().pushNamed(paymentMethodsList) : addPaymentMethod())}
      name="payment_method_change_button"
    >
      {paymentMethod && (
        <TapArea
          name="payment_method_button"
          className={styles.method}
          onClick={() => navigation().pushNamed(paymentMethodDetails, { methodId: paymentMethod.methodId })}
        >
          <PaymentMethodLabel method={paymentMethod}>
            <span>{t('customer.profile.payment_method.message')}</span>
          </PaymentMethodLabel>
        </TapArea>
      )}
    </ChooseCard>
  )
}

const Security = ({ model }: Props) => (
  <SectionCard title={t('customer.profile.security.title')}>
    {model.isEditable('password') && (
      <LabelRow
        label={t('customer.profile.security.password_change')}
        name="password_change_button"
        view="password_button"
        onClick={() => navigation().showSheet(customerPasswordChange)}
      />
    )}
    {model.hasSecurityQuestions && (
      <LabelRow
        label={t('customer.profile.security.security_questions')}
        name="security_questions_change_button"
        view="security_questions_button"
        onClick={() => navigation().pushNamed(customerSecurityQuestions)}
      />
    )}
    <BiometricLoginRow label="customer.profile.security.biometrics_login" />
    <LocalAuthorizationSwitchRow />
  </SectionCard>
)

const Profile = ({ model }: Props) => (
  <PageBody className={styles.profile}>
    <Head model={model} />
    <SectionCard title={t('customer.profile.info.section_title')}>
      <Facts model={model} of="info" />
      {model.hasAttributes && (
        <LabelRow
          label={t('customer.profile.info.attributes')}
          name="attributes_button"
          view="attributes_button"
          onClick={() => navigation().pushNamed(customerAttributes)}
        />
      )}
    </SectionCard>
    <Cards model={model} />
    <DeliveryAddress model={model} />
    <Security model={model} />
    <UsualPayment model={model} />
    <SectionCard title={t('customer.profile.contact.title')}>
      <Facts model={model} of="contact" />
    </SectionCard>
    <SocialAccounts customer={model.customer} act={model.actFor} />
    <AccountActions
      texts="customer.profile"
      farewell={() => ({ message: t('customer.profile.delete_account_question.success') })}
      act={model.actFor}
    />
  </PageBody>
)

/** All that the programme knows of the member, each with the way to change it. */
export const CustomerProfileScreen = defineScreen({
  model: (args: Arguments) => new CustomerProfileScreenModel(args),
  title: ({ customer }) => formatFullName(customer),
  guest: { title: 'customer.more_menu.profile' },
  loading: () => <FactsSkeleton cards={[1, 6, 3, 2, 4]} />,
  body: Profile,
})
