import { DeviceInfoService } from '../../../core/device/deviceInfo'
import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import { LinkSentence } from '../../../core/ui/LinkSentence'
import { consent } from '../../cms/routes'
import type { Visit } from '../../surveys/routes'
import { surveyFillScreen } from '../../surveys/surveyFillScreen'
import { ExtSurveysService } from './extSurveysService'

const texts = 'ext.surveys.satisfaction_fill'

/** Where and with what the member was there. A phone that doesn't tell about itself keeps nobody from answering. */
async function context({ locationCode = null }: Visit) {
  const device = await services
    .get(DeviceInfoService)
    .getDeviceInfo()
    .catch(() => null)
  return {
    locationCode,
    darkMode: matchMedia('(prefers-color-scheme: dark)').matches,
    deviceVendor: [...new Set([device?.brand, device?.manufacturer])].filter(Boolean).join(' '),
    deviceModel: device?.model ?? null,
    device: 'Mobile',
    operatingSystem: device?.systemName ?? null,
    osVersion: device?.systemVersion ?? null,
  }
}

const Privacy = () => (
  <p>
    <LinkSentence
      text={`${texts}.privacy`}
      name="privacy_button"
      onLink={() =>
        services
          .get(NavigationService)
          .pushNamed(consent, { alias: 'gdpr', title: t('ext.core.settings.regulations.privacy_policy') })
      }
    />
  </p>
)

/** After a visit. */
export const ExtSatisfactionSurveyFillScreen = surveyFillScreen({
  type: 'SatisfactionSurvey',
  texts,
  context,
  submit: (answers) => services.get(ExtSurveysService).submitSatisfactionSurvey(answers),
  textLabel: 'ext.surveys.fill.text_question',
  requiredTitle: `${texts}.required_question`,
  notes: ({ required, kind }) => ({
    above:
      required &&
      (kind.name === 'text' ? 'ext.surveys.fill.mandatory' : kind.name === 'multichoice' && `${texts}.required_info`),
    below: required ? `${texts}.required_info` : kind.name === 'nps' && `${texts}.optional_info`,
  }),
  scaleInRow: true,
  alwaysPictures: true,
  key: 'satisfaction_survey_question',
  fieldName: (kind) => `${kind}_field`,
  rowKey: (row, value) =>
    row.startsWith('multichoice') ? `survey_question_${row}` : `satisfaction_survey_question_${row}_${value}`,
  actions: ({ model }) => (
    <Button look="text" small name="cancel_button" onClick={() => model.cancel()}>
      {t(`${texts}.cancel`)}
    </Button>
  ),
  last: Privacy,
})
