import { combineLatest, map, type Observable, of, switchMap } from 'rxjs'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { PickerSkeleton } from '../../core/ui/pickers/PickerSkeleton'
import { type PickerArguments, pickerSheet } from '../../core/ui/pickers/pickerSheet'
import { Icon } from '../../core/ui/pictures/Icon'
import { Picture, type PictureName } from '../../core/ui/pictures/Picture'
import { StateView } from '../../core/ui/screens/StateView'
import { ApplePayService } from './applePayService'
import { brands, wallets } from './describePaymentMethod'
import { say } from './edition'
import { GooglePayService } from './googlePayService'
import styles from './PaymentMethodLabel.module.css'
import type { PaymentMerchant } from './paymentMerchant'
import type { PaymentMethod } from './paymentMethod'
import { enabledPaymentTypes, PaymentsRepository } from './paymentsRepository'
import type { PaymentTypeOption } from './routes'
import { productOf, WorldlineService } from './worldlineService'

const repository = () => services.get(PaymentsRepository)
const names = {
  CARD: 'payments.merchants.type.card',
  APPLE_PAY: 'payments.merchants.type.apple_pay',
  GOOGLE_PAY: 'payments.merchants.type.google_pay',
} as const
const order = ['MASTERCARD', 'VISA', 'AMERICAN_EXPRESS']
/** The wallets' own words for them. */
const networkOf = (name: string) => (name.toUpperCase() === 'AMEX' ? 'AMERICAN_EXPRESS' : name.toUpperCase())

/** What the provider takes for a merchant; null: nothing of this type, or not on this phone. */
async function networksOf(merchant: PaymentMerchant, type: string): Promise<readonly string[] | null> {
  if (merchant.type !== 'WORLDLINE') return null
  if (type === 'APPLE_PAY') return (await services.get(ApplePayService).isAvailable()) ? order : null
  const worldline = services.get(WorldlineService)
  const products = await worldline.products(await worldline.openSession(merchant.merchantId))
  if (type === 'CARD')
    return (merchant.supportedNetwork ?? []).filter((network) => products.some(({ id }) => id === productOf(network)))
  const google = products.find(({ id }) => id === 320)?.paymentProduct320SpecificData
  if (!google || !(await services.get(GooglePayService).isAvailable(merchant, google.networks))) return null
  return google.networks.map(networkOf).filter((network) => order.includes(network))
}

/** A second card is always welcome, a second Google Pay is not. */
async function optionsOf(merchants: readonly PaymentMerchant[], methods: readonly PaymentMethod[]) {
  const enabled = await enabledPaymentTypes()
  const options: PaymentTypeOption[] = []
  for (const merchant of merchants)
    for (const type of merchant.supportedTypes ?? []) {
      if (!enabled.includes(type) || (type in wallets && methods.some((method) => method.type === type))) continue
      const networks = await networksOf(merchant, type)
      if (networks) options.push({ merchant, type, networks: networks.toSorted((a, b) => placeOf(a) - placeOf(b)) })
    }
  return options
}
const placeOf = (network: string) => order.indexOf(network)

function watchOptions(): Observable<readonly PaymentTypeOption[]> {
  const { merchants, merchant } = repository()
  const detailed = merchants.watch().pipe(
    map((all) => all.toSorted((a, b) => (b.name ?? '').localeCompare(a.name ?? ''))),
    switchMap((all) => (all.length ? combineLatest(all.map(({ merchantId }) => merchant.watch(merchantId))) : of([]))),
    map((all) => all.filter((one) => one !== null)),
  )
  // The newest data win: what was asked for older ones is dropped.
  return combineLatest([detailed, repository().watchMethods()]).pipe(
    switchMap(([merchants, methods]) => optionsOf(merchants, methods)),
  )
}

const keyOf = ({ merchant, type }: PaymentTypeOption) => `${merchant.merchantId}-${type}`

export const paymentMerchantChooseSheet = pickerSheet<PaymentTypeOption, PickerArguments, PaymentTypeOption>({
  title: () => say('merchants.choose.title'),
  id: keyOf,
  label: ({ type, networks }) => (
    <span className={styles.label}>
      <span className={styles.sign}>
        {wallets[type] ? (
          <Picture name={wallets[type]} size={50} />
        ) : (
          <Icon name="payments/credit_card_icon" size={32} />
        )}
      </span>
      <span className={styles.text}>
        <strong>{t(names[type as keyof typeof names] ?? 'payments.merchants.type.defaults')}</strong>
        <span className={styles.networks}>
          {networks
            .map((network): PictureName | undefined => brands[network])
            .filter((picture) => picture !== undefined)
            .map((picture) => (
              <Picture key={picture} name={picture} size={38} />
            ))}
        </span>
      </span>
    </span>
  ),
  items: watchOptions,
  refresh: () => repository().merchants.refresh(),
  confirm: {
    label: () => say('merchants.choose.done'),
    mark: () => 'radio',
    answer: ([option]) => option!,
  },
  loading: () => <PickerSkeleton picture={[50, 32]} />,
  empty: () => (
    <StateView
      data-key="payment_merchant_choose_sheet_empty_widget"
      picture="payments/empty_large"
      message={say('merchants.choose.empty')}
    />
  ),
  name: 'payment_merchant_item_tap',
  itemType: 'Payment merchant',
})
