import { BarcodeScannerView } from '../../core/barcode/BarcodeScannerView'
import { formatMoney } from '../../core/format/money'
import { formatDecimal } from '../../core/format/numbers'
import { t } from '../../core/translations/texts'
import { Card } from '../../core/ui/Card'
import { ProgressBar } from '../../core/ui/ProgressBar'
import { defineScreen } from '../../core/ui/screens/screen'
import { PaymentMethodButton } from '../payments/PaymentMethodButton'
import { PaymentMethodSelectorCard } from '../payments/PaymentMethodSelectorCard'
import styles from './RefuelingIndoorSetupScreen.module.css'
import type { Refueling } from './refueling'
import { RefuelingIndoorSetupScreenModel } from './refuelingIndoorSetupModel'
import type { RefuelingIndoorSetupArguments } from './routes'
import { StationPlace } from './StationPlace'

interface Props {
  model: RefuelingIndoorSetupScreenModel
}

const qr = ['qr'] as const

/** What the till has listed; amounts in hundredths. */
const IndoorProductsCard = ({ products, currency }: Pick<Refueling, 'products' | 'currency'>) => (
  <Card>
    <h2>{t('refueling.indoor.setup.product.title')}</h2>
    <table className={styles.products}>
      <thead>
        <tr>
          <th>{t('refueling.indoor.setup.product.name')}</th>
          <th>{t('refueling.indoor.setup.product.quantity')}</th>
          <th>{t('refueling.indoor.setup.product.price')}</th>
        </tr>
      </thead>
      <tbody>
        {products?.map(({ description, quantity, totalAmount }, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a bill may have two equal lines, and doesn't change
          <tr key={at}>
            <td>{description}</td>
            <td>{formatDecimal((quantity ?? 0) / 100)}</td>
            <td>{formatMoney((totalAmount ?? 0) / 100, { currency })}</td>
          </tr>
        ))}
      </tbody>
    </table>
  </Card>
)

const PaymentStep = ({ model: { refueling, station, payment } }: Props) => (
  <div className={styles.payment}>
    <StationPlace station={station} />
    {refueling && <IndoorProductsCard {...refueling} />}
    <PaymentMethodSelectorCard choice={payment} name="payment_button" />
  </div>
)

const PayView = ({ model }: Props) => {
  const { price, payment } = model
  return (
    <>
      <p className={styles.total}>
        <span>{t('refueling.indoor.setup.total')}</span>
        <strong>{price && formatMoney(price.amount / 100, { currency: price.currency })}</strong>
      </p>
      <PaymentMethodButton
        method={payment.field.value}
        name="confirm_button"
        view="pay_button"
        busy={payment.isChecking}
        disabled={!price}
        incomplete={!payment.isReady}
        onClick={() => model.pay()}
      >
        {t('refueling.indoor.setup.confirm')}
      </PaymentMethodButton>
    </>
  )
}

export const RefuelingIndoorSetupScreen = defineScreen({
  model: (args: RefuelingIndoorSetupArguments) => new RefuelingIndoorSetupScreenModel(args),
  title: 'refueling.indoor.setup.title',
  top: ({ model }) => <ProgressBar ratio={model.progress} label={t('refueling.indoor.setup.title')} />,
  body: ({ model }) =>
    model.isFirst ? (
      <BarcodeScannerView types={qr} take={(texts) => model.submitCode(texts)} />
    ) : (
      <PaymentStep model={model} />
    ),
  panel: ({ model }) => (model.isFirst ? null : <PayView model={model} />),
})
