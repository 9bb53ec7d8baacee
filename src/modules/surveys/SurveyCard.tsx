import { formatDate } from '../../core/format/dates'
import { t } from '../../core/translations/texts'
import { Card } from '../../core/ui/Card'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import styles from './SurveyCard.module.css'
import { startSurvey } from './startSurvey'
import type { Survey } from './survey'

/** A survey in a list; a tap asks whether to begin. */
export const SurveyCard = ({ survey }: { survey: Survey }) => (
  <Card
    className={styles.card}
    name="surveys_item_tap"
    data-key="surveys_item_tap_gesture"
    onClick={() => startSurvey(survey)}
    {...tapsAbout('Survey', survey.code)}
  >
    <strong>{survey.name}</strong>
    {survey.endDate && <span>{t('surveys.list.fill_before', { date: formatDate(survey.endDate) })}</span>}
  </Card>
)
