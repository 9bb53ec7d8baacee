import { CountryPickerField } from '../../../core/reference/pickers/fields'
import { t } from '../../../core/translations/texts'
import { PasswordField } from '../../../core/ui/fields/PasswordField'
import { SwitchRow } from '../../../core/ui/fields/SwitchRow'
import { TextField } from '../../../core/ui/fields/TextField'
import { Icon } from '../../../core/ui/pictures/Icon'
import { Picture } from '../../../core/ui/pictures/Picture'
import { FormSkeleton } from '../../../core/ui/screens/Skeletons'
import { type Close, defineSheet } from '../../../core/ui/screens/sheet'
import { useViewKey } from '../../../core/ui/viewKey'
import { cardNetworks } from '../card'
import { edition } from '../edition'
import { CardFormModel } from './cardForm'
import styles from './worldlineCardSdkTokenizationAddSheet.module.css'

/** What the editions name alike. */
const labelOf = (name: 'details' | 'number' | 'number_placeholder' | 'expiry' | 'cvc' | 'cardholder') =>
  t(`${edition().cardWords}.card.add.${name}`)

function BrandIcon({ model: { product } }: { model: CardFormModel }) {
  const brand = Object.values(cardNetworks).find((network) => network.product === product?.id)?.picture
  return brand ? <Picture name={brand} size={38} className={styles.brand} /> : <Icon name="payments/credit_card_icon" />
}

function Address({ model }: { model: CardFormModel }) {
  const { city, street, houseNumber, postalCode } = model.address
  return (
    <>
      <h3 className={styles.title}>{t('ext.worldline.card.add.address.details')}</h3>
      <CountryPickerField
        name="address_country_field"
        label={t('ext.worldline.card.add.address.country')}
        field={model.country}
      />
      <TextField
        name="address_city_field"
        label={t('ext.worldline.card.add.address.city')}
        field={city}
        kind="name"
        autoComplete="billing address-level2"
      />
      <TextField
        name="address_street_field"
        label={t('ext.worldline.card.add.address.street')}
        field={street}
        kind="name"
      />
      <TextField
        name="address_house_number_field"
        label={t('ext.worldline.card.add.address.house_number')}
        field={houseNumber}
        kind="name"
      />
      <TextField
        name="address_postal_code_field"
        label={t('ext.worldline.card.add.address.postal_code')}
        field={postalCode}
        autoComplete="billing postal-code"
      />
    </>
  )
}

/** The form for a new card. */
export const worldlineCardSdkTokenizationAddSheet = defineSheet({
  model: (args: { merchantId: string }, close: Close<void>) => new CardFormModel(args, close),
  title: () => t('payments.methods.add.title'),
  wantsPrivacyScreen: true,
  keyedBar: edition().keysAll,
  form: (model) => model.form,
  doneLabel: 'worldline.card.add.add',
  doneName: 'add_button',
  loading: FormSkeleton,
  body: ({ model }) => {
    const { cardNumber, expiryDate, cvv, cardholderName } = model.card
    const numberMask = model.maskOf('cardNumber', '0000 0000 0000 0000')
    const expiryMask = model.maskOf('expiryDate', '00/00')
    const codeMask = model.maskOf('cvv', '000')
    // So the editions' tests find them.
    const own = edition().keysAll ? 'card_' : ''
    return (
      <>
        {model.asksAddress && <p className={styles.note}>{t('ext.worldline.card.add.required')}</p>}
        <h3 className={styles.title} data-key={useViewKey('details_title')}>
          {labelOf('details')}
        </h3>
        <TextField
          name="card_number_field"
          label={labelOf('number')}
          field={cardNumber}
          kind="digits"
          mask={numberMask}
          placeholder={model.hintOf('cardNumber') ?? model.maskOf('cardNumber', labelOf('number_placeholder'))}
          autoComplete="cc-number"
          prefix={<BrandIcon model={model} />}
        />
        <div className={styles.pair}>
          <TextField
            name={`${own}expiration_field`}
            label={labelOf('expiry')}
            field={expiryDate}
            kind="digits"
            mask={expiryMask}
            placeholder={model.hintOf('expiryDate') ?? expiryMask}
            autoComplete="cc-exp"
            prefix={<Icon name="core/calendar_icon" />}
          />
          <PasswordField
            name={`${own}cvv_field`}
            label={labelOf('cvc')}
            field={cvv}
            inputMode="numeric"
            maxLength={codeMask.length}
            placeholder={model.hintOf('cvv') ?? codeMask}
            autoComplete="cc-csc"
          />
        </div>
        <TextField
          name={`${own}holder_name_field`}
          label={labelOf('cardholder')}
          field={cardholderName}
          kind="name"
          placeholder={model.hintOf('cardholderName')}
          autoComplete="cc-name"
        />
        {model.asksAddress ? (
          <Address model={model} />
        ) : (
          <SwitchRow field={model.isDefault} name="is_default_switch">
            {t('worldline.card.add.defaults')}
          </SwitchRow>
        )}
      </>
    )
  },
})
