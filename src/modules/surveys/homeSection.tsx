import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { Card } from '../../core/ui/Card'
import { Picture } from '../../core/ui/pictures/Picture'
import { defineSection } from '../menu/homeSection'
import styles from './homeSection.module.css'
import { surveysList } from './routes'
import { startSurvey } from './startSurvey'
import type { Survey } from './survey'
import { SurveysRepository } from './surveysRepository'

/** One survey can begin at once, if the member agrees; several open as a list. */
async function start([first, ...others]: readonly Survey[]) {
  if (!first) return
  if (others.length) return services.get(NavigationService).pushNamed(surveysList)
  await startSurvey(first, 'ext.surveys.fill')
}

export const surveysSection = defineSection<readonly Survey[]>({
  watch: () => services.get(SurveysRepository).watchUnfilled(),
  refresh: () => [services.get(SurveysRepository).refreshSurveys()],
  body: ({ data: surveys }) =>
    surveys.length ? (
      <Card className={styles.card}>
        <div>
          <strong>{t('surveys.home.title')}</strong>
          <p>{t('surveys.home.message')}</p>
        </div>
        <Picture name="surveys/home_icon" />
        <Button
          look="outlined"
          name="surveys_tap"
          data-key="home_surveys_widget_start_button"
          onClick={() => start(surveys)}
        >
          {t('surveys.home.start')}
        </Button>
      </Card>
    ) : null,
})
