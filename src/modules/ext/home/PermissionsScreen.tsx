import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Card } from '../../../core/ui/Card'
import { SwitchRow } from '../../../core/ui/fields/SwitchRow'
import { LinkSentence } from '../../../core/ui/LinkSentence'
import { LabelRow } from '../../../core/ui/lists/LabelRow'
import { PageBody } from '../../../core/ui/screens/PageBody'
import { defineScreen } from '../../../core/ui/screens/screen'
import { ViewKey } from '../../../core/ui/viewKey'
import { consent } from '../../cms/routes'
import { licenses } from '../../home/routes'
import styles from './PermissionsScreen.module.css'
import { PermissionsModel } from './permissionsModel'

const documents = [
  { text: 'terms_and_conditions', alias: 'terms', view: 'terms_tap_gesture' },
  { text: 'privacy_policy', alias: 'gdpr', view: 'privacy_tap_gesture' },
] as const

const openLicenses = () => services.get(NavigationService).pushNamed(licenses)

const Permissions = ({ model }: { model: PermissionsModel }) => (
  <PageBody className={styles.page}>
    <ViewKey value="settings">
      {model.isMember && (
        <>
          <Card>
            <SwitchRow
              name="marketing_switch"
              view="communication_marketing_switch"
              align="start"
              field={model.marketing}
            >
              {t('ext.core.settings.marketing.message')}
            </SwitchRow>
          </Card>
          <Card>
            <SwitchRow
              name="settings_lottery_consent_switch"
              view="lottery_consent_switch"
              align="start"
              field={model.lotteries}
            >
              {model.lotteryTerms ? (
                <LinkSentence
                  text="ext.core.settings.lottery_consent"
                  name="settings_lottery_consent_link"
                  onLink={() => model.readLotteryTerms()}
                />
              ) : (
                t('ext.core.settings.lottery_consent.prefix')
              )}
            </SwitchRow>
          </Card>
        </>
      )}
      <Card>
        <SwitchRow name="settings_tracking_switch" view="tracking_switch" align="start" field={model.tracking}>
          {t('ext.core.settings.tracking.message')}
        </SwitchRow>
      </Card>
    </ViewKey>
    <h2>{t('ext.core.settings.regulations.title')}</h2>
    <ViewKey value="settings_regulations">
      <Card className={styles.documents}>
        {documents.map(({ text, alias, view }) => {
          const title = t(`ext.core.settings.regulations.${text}`)
          return (
            <LabelRow
              key={alias}
              label={title}
              name={`${text}_button`}
              view={view}
              onClick={() => services.get(NavigationService).pushNamed(consent, { title, alias })}
            />
          )
        })}
        <LabelRow label={t('core.settings.licenses')} name="licenses_button" onClick={openLicenses} />
      </Card>
    </ViewKey>
  </PageBody>
)

export const PermissionsScreen = defineScreen({
  model: () => new PermissionsModel(),
  title: 'ext.core.settings.title',
  public: true,
  body: Permissions,
})
