import { combineLatest, map, of, switchMap } from 'rxjs'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { sideValue } from '../../core/sideValue'
import { Button } from '../../core/ui/Button'
import { Card } from '../../core/ui/Card'
import { ItemList } from '../../core/ui/lists/ItemList'
import { PageBody } from '../../core/ui/screens/PageBody'
import { StateView } from '../../core/ui/screens/StateView'
import { defineScreen } from '../../core/ui/screens/screen'
import { FreshScreenModel } from '../../core/ui/screens/screenModel'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import { addPaymentMethod } from './addPaymentMethod'
import { isWallet, listed } from './describePaymentMethod'
import { keyOf, say } from './edition'
import { MethodNote } from './MethodNote'
import { PaymentMethodLabel } from './PaymentMethodLabel'
import styles from './PaymentMethodsScreen.module.css'
import type { PaymentMethod } from './paymentMethod'
import { PaymentsRepository } from './paymentsRepository'
import { paymentMethodDetails } from './routes'

const texts = 'methods.list'

class PaymentMethodsScreenModel extends FreshScreenModel {
  methods: readonly PaymentMethod[] = []
  /** There is somebody through whom something can be added. */
  canAdd = false

  override load() {
    const payments = services.get(PaymentsRepository)
    const canAdd = payments.merchants.watch().pipe(map(({ length }) => length > 0))
    const all = payments.watchMethods().pipe(
      // Who has none has come to add one.
      switchMap((methods) => combineLatest([of(methods), methods.length ? sideValue(canAdd, false) : canAdd])),
    )
    this.watch(all, ([methods, canAdd]) => {
      this.methods = listed(methods)
      this.canAdd = canAdd
    })
  }

  override async refresh() {
    const payments = services.get(PaymentsRepository)
    await Promise.all([payments.refreshMethods(), payments.merchants.refresh()])
  }
}

const Row = ({ method }: { method: PaymentMethod }) => {
  const kind = isWallet(method) ? 'wallet' : 'card'
  return (
    <Card
      name="payment_methods_item_tap"
      data-key={`payment_methods_${kind}_item_widget`}
      className={styles.row}
      onClick={() => services.get(NavigationService).pushNamed(paymentMethodDetails, { methodId: method.methodId })}
      {...tapsAbout(`Payment method ${kind}`, method.methodId)}
    >
      <PaymentMethodLabel method={method}>
        <MethodNote method={method} />
      </PaymentMethodLabel>
      {method.isDefault && <span className={styles.usual}>{say(`${texts}.defaults`)}</span>}
    </Card>
  )
}

export const PaymentMethodsScreen = defineScreen({
  model: () => new PaymentMethodsScreenModel(),
  title: () => say(`${texts}.title`),
  titleAtOnce: true,
  guest: { title: keyOf(`${texts}.title`), text: keyOf(`${texts}.guest`), picture: 'payments/empty_large' },
  actions: ({ model: { methods, canAdd } }) =>
    methods.length > 0 && canAdd ? (
      <Button look="text" small name="add_payment_method_button" view="add_button" onClick={addPaymentMethod}>
        {say(`${texts}.add`)}
      </Button>
    ) : null,
  body: ({ model: { methods, canAdd } }) =>
    methods.length ? (
      <PageBody>
        <ItemList items={methods} id={({ methodId }) => methodId} gap={12}>
          {(method) => <Row method={method} />}
        </ItemList>
      </PageBody>
    ) : (
      <StateView
        data-key="payment_methods_screen_empty_widget"
        picture="payments/empty_large"
        message={say(`${texts}.empty`)}
      >
        {canAdd && (
          <Button name="add_payment_method_button" view="empty_add_button" onClick={addPaymentMethod}>
            {say(`${texts}.empty_add`)}
          </Button>
        )}
      </StateView>
    ),
})
