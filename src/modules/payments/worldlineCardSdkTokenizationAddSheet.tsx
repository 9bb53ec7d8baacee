import { CountryPickerField } from '../../core/reference/pickers/fields'
import { t } from '../../core/translations/texts'
import { PasswordField } from '../../core/ui/fields/PasswordField'
import { TextField } from '../../core/ui/fields/TextField'
import { Icon } from '../../core/ui/pictures/Icon'
import { Picture, type PictureName } from '../../core/ui/pictures/Picture'
import { FormSkeleton } from '../../core/ui/screens/Skeletons'
import { type Close, defineSheet } from '../../core/ui/screens/sheet'
import { CardFormModel } from './cardForm'
import styles from './worldlineCardSdkTokenizationAddSheet.module.css'

const texts = 'ext.worldline.card.add'
const brands: Record<number, PictureName> = {
  1: 'payments/visa_icon',
  2: 'payments/amex_icon',
  3: 'payments/mastercard_icon',
}

function BrandIcon({ model: { product } }: { model: CardFormModel }) {
  const brand = product && brands[product.id]
  return brand ? <Picture name={brand} size={38} className={styles.brand} /> : <Icon name="payments/credit_card_icon" />
}

/** The form for a new card. */
export const worldlineCardSdkTokenizationAddSheet = defineSheet({
  model: (args: { merchantId: string }, close: Close<void>) => new CardFormModel(args, close),
  title: () => t('payments.methods.add.title'),
  wantsPrivacyScreen: true,
  keyedBar: true,
  form: (model) => model.form,
  doneLabel: `${texts}.add`,
  doneName: 'add_button',
  loading: FormSkeleton,
  body: ({ model }) => {
    const { cardNumber, expiryDate, cvv, cardholderName } = model.card
    const { city, street, houseNumber, postalCode } = model.address
    const numberMask = model.maskOf('cardNumber', '0000 0000 0000 0000')
    const expiryMask = model.maskOf('expiryDate', '00/00')
    const codeMask = model.maskOf('cvv', '000')
    return (
      <>
        <p className={styles.note}>{t(`${texts}.required`)}</p>
        <h3>{t(`${texts}.details`)}</h3>
        <TextField
          name="card_number_field"
          label={t(`${texts}.number`)}
          field={cardNumber}
          kind="digits"
          mask={numberMask}
          placeholder={model.hintOf('cardNumber') ?? numberMask}
          autoComplete="cc-number"
          prefix={<BrandIcon model={model} />}
        />
        <div className={styles.pair}>
          <TextField
            name="card_expiration_field"
            label={t(`${texts}.expiry`)}
            field={expiryDate}
            kind="digits"
            mask={expiryMask}
            placeholder={model.hintOf('expiryDate') ?? expiryMask}
            autoComplete="cc-exp"
            prefix={<Icon name="core/calendar_icon" />}
          />
          <PasswordField
            name="card_cvv_field"
            label={t(`${texts}.cvc`)}
            field={cvv}
            inputMode="numeric"
            maxLength={codeMask.length}
            placeholder={model.hintOf('cvv') ?? codeMask}
            autoComplete="cc-csc"
          />
        </div>
        <TextField
          name="card_holder_name_field"
          label={t(`${texts}.cardholder`)}
          field={cardholderName}
          kind="name"
          placeholder={model.hintOf('cardholderName')}
          autoComplete="cc-name"
        />
        <h3>{t(`${texts}.address.details`)}</h3>
        <CountryPickerField name="address_country_field" label={t(`${texts}.address.country`)} field={model.country} />
        <TextField
          name="address_city_field"
          label={t(`${texts}.address.city`)}
          field={city}
          kind="name"
          autoComplete="billing address-level2"
        />
        <TextField name="address_street_field" label={t(`${texts}.address.street`)} field={street} kind="name" />
        <TextField
          name="address_house_number_field"
          label={t(`${texts}.address.house_number`)}
          field={houseNumber}
          kind="name"
        />
        <TextField
          name="address_postal_code_field"
          label={t(`${texts}.address.postal_code`)}
          field={postalCode}
          autoComplete="billing postal-code"
        />
      </>
    )
  },
})
