import { map } from 'rxjs'
import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { VyrAuthorizationService } from '../../../core/session'
import { t } from '../../../core/translations/texts'
import { Field } from '../../../core/ui/fields/field'
import { SwitchRow } from '../../../core/ui/fields/SwitchRow'
import { LinkSentence } from '../../../core/ui/LinkSentence'
import { SectionCard } from '../../../core/ui/lists/SectionCard'
import { PageBody } from '../../../core/ui/screens/PageBody'
import { defineScreen } from '../../../core/ui/screens/screen'
import { SwitchesScreenModel } from '../../../core/ui/screens/switchesScreenModel'
import { messagesAbout } from '../../../core/ui/screens/tapsAbout'
import { ViewKey } from '../../../core/ui/viewKey'
import { consent } from '../../cms/routes'
import { CustomerService } from '../../customer/customerService'
import { AppTrackingService } from '../../tracking/appTrackingService'
import { settings } from '../routes'
import styles from './ConsentsScreen.module.css'
import { ConsentsSkeleton } from './ConsentsSkeleton'

/** On which ways the programme may write to the member, by the names of his permissions. */
const ways = ['email', 'sms', 'push', 'phone', 'post'] as const
/** What else he may allow, each with its permission and with the document that says more. */
const purposes = [
  { text: 'profiling', permission: 'segmentation', alias: 'profiling' },
  { text: 'adverts', permission: 'adverts', alias: 'marketing' },
  { text: 'info', permission: 'info', alias: 'info' },
] as const
const measurings = ['analytics', 'crashes'] as const
/** Where the reports look for what goes wrong with a permission. */
const ofSettings = messagesAbout('Route', settings.path)

const off = () => new Field(false)
type Permission = (typeof ways)[number] | (typeof purposes)[number]['permission']

class ConsentsScreenModel extends SwitchesScreenModel {
  readonly isMember = services.get(VyrAuthorizationService).isAuthorized
  readonly permissions: Readonly<Record<Permission, Field<boolean>>> = {
    email: off(),
    sms: off(),
    push: off(),
    phone: off(),
    post: off(),
    segmentation: off(),
    adverts: off(),
    info: off(),
  }
  readonly tracking = { analytics: off(), crashes: off() }

  override load() {
    const tracking = services.get(AppTrackingService)
    for (const name of measurings)
      this.keep(this.tracking[name], tracking.consents.pipe(map((consents) => consents[name])), async () => {
        const { analytics, crashes } = this.tracking
        await tracking.updateTracking({ analytics: analytics.value, crashes: crashes.value })
        return true
      })
    if (!this.isMember) return
    const customers = services.get(CustomerService)
    const agreed = customers.watchCustomer().pipe(map((customer) => customer?.permissions))
    for (const [name, field] of Object.entries(this.permissions) as [Permission, Field<boolean>][])
      this.keep(field, agreed.pipe(map((permissions) => permissions?.[name] === true)), (value) =>
        customers.change((backend) => backend.changePermissions({ [name]: value })),
      )
  }

  override refresh() {
    return this.isMember ? services.get(CustomerService).refreshCustomer() : Promise.resolve()
  }
}

const read = (title: string, alias: string) => services.get(NavigationService).pushNamed(consent, { title, alias })

const Consents = ({ model }: { model: ConsentsScreenModel }) => (
  <PageBody className={styles.page}>
    {model.isMember && (
      <>
        <div data-key="consents_screen_communication_widget" {...ofSettings}>
          <SectionCard title={t('core.consents.communication.title')}>
            {ways.map((way) => (
              <SwitchRow key={way} name={`communication_${way}_switch`} field={model.permissions[way]}>
                {t(`core.consents.communication.${way}`)}
              </SwitchRow>
            ))}
          </SectionCard>
        </div>
        <div data-key="consents_screen_marketing_widget" {...ofSettings}>
          <SectionCard title={t('core.consents.marketing.title')}>
            {purposes.map(({ text, permission, alias }) => (
              <SwitchRow key={text} name={`${alias}_switch`} align="start" field={model.permissions[permission]}>
                <LinkSentence
                  text={`core.consents.marketing.${text}`}
                  name={`${alias}_link`}
                  onLink={() => read(t(`core.consents.marketing.${text}.link`), alias)}
                />
              </SwitchRow>
            ))}
          </SectionCard>
        </div>
      </>
    )}
    <div data-key="consents_screen_tracking_widget">
      <SectionCard title={t('core.consents.tracking.title')}>
        {measurings.map((name) => (
          // Both bear one name in the reports.
          <ViewKey key={name} value={`consents_screen_${name}`}>
            <SwitchRow name="analytics_switch" align="start" field={model.tracking[name]}>
              <LinkSentence
                text={`core.consents.tracking.${name}`}
                name="analytics_link"
                onLink={() => read(t(`core.consents.tracking.${name}.link`), name)}
              />
            </SwitchRow>
          </ViewKey>
        ))}
      </SectionCard>
    </div>
  </PageBody>
)

export const ConsentsScreen = defineScreen({
  model: () => new ConsentsScreenModel(),
  title: 'core.consents.title',
  public: true,
  loading: ConsentsSkeleton,
  body: Consents,
})
