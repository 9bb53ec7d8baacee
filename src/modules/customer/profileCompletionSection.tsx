import { useState } from 'react'
import { catchError, combineLatest, map, of, switchMap } from 'rxjs'
import { PreferencesService } from '../../core/device/storage'
import { showErrorDialog } from '../../core/dialogs/dialogs'
import { NavigationService } from '../../core/navigation/navigationService'
import { RegistrationFormsRepository } from '../../core/reference/registrationForms'
import { services } from '../../core/services'
import { sideValue } from '../../core/sideValue'
import { t } from '../../core/translations/texts'
import { Card } from '../../core/ui/Card'
import { IconButton } from '../../core/ui/IconButton'
import { ProgressBar } from '../../core/ui/ProgressBar'
import { defineSection } from '../menu/homeSection'
import { PaymentsRepository } from '../payments/paymentsRepository'
import { CustomerService } from './customerService'
import styles from './profileCompletionSection.module.css'
import { customerProfileCompletion } from './routes'

interface Incomplete {
  /** Under this key the phone remembers that the member wants no more of it. */
  closed: `CustomerProfileCompletionClosed${number}`
  ratio: number
}

const methods = () => services.get(PaymentsRepository)

export const profileCompletionSection = defineSection<Incomplete | null>({
  watch: () =>
    combineLatest([
      services.get(CustomerService).watchCustomer(),
      methods()
        .watchMethods()
        .pipe(
          map(({ length }) => length > 0),
          catchError(() => of(null)),
        ),
      services.get(CustomerService).completesForm
        ? sideValue(services.get(RegistrationFormsRepository).watchForm(), null)
        : of(null),
    ]).pipe(
      switchMap(async ([customer, canPay, form]) => {
        if (!customer || canPay === null) return null
        const { complete, ratio } = services.get(CustomerService).profileCompletion(customer, canPay, form)
        const closed = `CustomerProfileCompletionClosed${customer.id}` as const
        if (
          complete ||
          (await services
            .get(PreferencesService)
            .get(closed)
            .catch(() => false))
        )
          return null
        return { closed, ratio }
      }),
    ),
  refresh: () => [services.get(CustomerService).refreshCustomer(), methods().refreshMethods()],
  body: ({ data }) => data && <CompletionCard {...data} />,
})

function CompletionCard({ closed, ratio }: Incomplete) {
  const [hidden, setHidden] = useState(false)
  const close = () =>
    services
      .get(PreferencesService)
      .set(closed, true)
      .then(() => setHidden(true), showErrorDialog)
  if (hidden) return null
  const texts = `${services.get(CustomerService).texts}.home_profile_completion` as const
  const title = t(`${texts}.title`)
  return (
    <div className={styles.place}>
      <Card
        name="customer_profile"
        className={styles.card}
        onClick={() => services.get(NavigationService).pushNamed(customerProfileCompletion)}
      >
        <strong>{title}</strong>
        <ProgressBar ratio={ratio} label={title} />
        <span>
          {t(`${texts}.description`)}
          <b>{Math.round(ratio * 100)}%</b>
        </span>
      </Card>
      <IconButton
        icon="core/close_icon"
        size={20}
        name="customer_profile_close_button"
        label={t('core.common.close')}
        onClick={close}
      />
    </div>
  )
}
