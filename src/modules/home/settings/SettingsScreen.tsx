import type { ReactNode } from 'react'
import { from, map, switchMap } from 'rxjs'
import { DeviceInfoService } from '../../../core/device/deviceInfo'
import { NavigationService } from '../../../core/navigation/navigationService'
import { DictionariesRepository } from '../../../core/reference/dictionaries'
import { ParametersService } from '../../../core/reference/parametersService'
import { services } from '../../../core/services'
import { sideValue } from '../../../core/sideValue'
import { LocalizationService } from '../../../core/translations/localizationService'
import { locale, t } from '../../../core/translations/texts'
import { Field } from '../../../core/ui/fields/field'
import { SwitchRow } from '../../../core/ui/fields/SwitchRow'
import { LabelRow } from '../../../core/ui/lists/LabelRow'
import { SectionCard } from '../../../core/ui/lists/SectionCard'
import { PageBody } from '../../../core/ui/screens/PageBody'
import { FactsSkeleton } from '../../../core/ui/screens/Skeletons'
import { defineScreen } from '../../../core/ui/screens/screen'
import { type Act, VyrScreenModel } from '../../../core/ui/screens/screenModel'
import { useViewKey } from '../../../core/ui/viewKey'
import { consent } from '../../cms/routes'
import { consents, languageSelection, licenses } from '../routes'
import styles from './SettingsScreen.module.css'
import { StoreRows } from './StoreRows'

class SettingsScreenModel extends VyrScreenModel {
  /** What the app's language is called; null where there is only one. */
  language: string | null = null
  /** The app's page in the store. */
  storeLink: string | null = null

  override load() {
    if (services.get(LocalizationService).offersLanguageChoice) {
      const name = services
        .get(DictionariesRepository)
        .dictionary.watch('LANGUAGES')
        .pipe(map((known) => known?.items?.find(({ code }) => code.toLowerCase() === locale())?.value ?? ''))
      this.watch(sideValue(name, ''), (language) => {
        this.language = language
      })
    }
    const link = from(services.get(DeviceInfoService).hasHuaweiServices()).pipe(
      switchMap((isHuawei) =>
        services.get(ParametersService).watch(isHuawei ? 'STORE_LINK_HUAWEI' : 'STORE_LINK_GOOGLE'),
      ),
    )
    this.watch(link, (storeLink) => {
      this.storeLink = storeLink
    })
  }

  readonly actFor: Act = (action) => this.act(action)
}

const documents = [
  { text: 'terms_and_conditions', alias: 'terms' },
  { text: 'privacy_policy', alias: 'gdpr' },
] as const

/** The app looks as the phone does, by day and by night. */
const followsPhone = new Field(true)

interface RowProps {
  name: string
  title?: string
  children: ReactNode
}

const Row = ({ name, ...card }: RowProps) => (
  <div data-key={useViewKey(`${name}_widget`)}>
    <SectionCard {...card} />
  </div>
)

const Settings = ({ model }: { model: SettingsScreenModel }) => {
  const navigation = services.get(NavigationService)
  return (
    <PageBody className={styles.page}>
      <Row name="consents">
        <LabelRow
          label={t('core.settings.consents')}
          name="consents_button"
          onClick={() => navigation.pushNamed(consents)}
        />
      </Row>
      {model.language !== null && (
        <Row name="language">
          <LabelRow
            label={t('core.settings.language')}
            value={model.language}
            name="language_button"
            onClick={() => navigation.showSheet(languageSelection)}
          />
        </Row>
      )}
      <Row name="share">
        <StoreRows link={model.storeLink} texts="core.settings" icons="core" act={model.actFor} />
      </Row>
      <Row name="theme" title={t('core.settings.theme.title')}>
        <SwitchRow name="system_theme_switch" field={followsPhone} disabled>
          {t('core.settings.theme.system')}
        </SwitchRow>
      </Row>
      <Row name="regulations" title={t('core.settings.regulations.title')}>
        {documents.map(({ text, alias }) => {
          const title = t(`core.settings.regulations.${text}`)
          return (
            <LabelRow
              key={alias}
              label={title}
              name={`${text}_button`}
              onClick={() => navigation.pushNamed(consent, { title, alias })}
            />
          )
        })}
      </Row>
      <Row name="licenses">
        <LabelRow
          label={t('core.settings.licenses')}
          name="licenses_button"
          onClick={() => navigation.pushNamed(licenses)}
        />
      </Row>
    </PageBody>
  )
}

export const SettingsScreen = defineScreen({
  model: () => new SettingsScreenModel(),
  title: 'core.settings.title',
  public: true,
  loading: () => <FactsSkeleton cards={[1, 2, 2, 3, 1]} />,
  body: Settings,
})
