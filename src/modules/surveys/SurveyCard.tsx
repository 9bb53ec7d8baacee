import { formatDate } from '../../core/format/dates'
import { t } from '../../core/translations/texts'
import { Card } from '../../core/ui/Card'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import styles from './SurveyCard.module.css'
import { type SurveyTexts, startSurvey } from './startSurvey'
import type { Survey } from './survey'

interface Props {
  survey: Survey
  texts: SurveyTexts
  /** Under this name analytics count its taps. */
  name?: string
}

/** A survey in a list; a tap asks whether to begin. */
export const SurveyCard = ({ survey, texts, name = 'surveys_item_tap' }: Props) => (
  <Card
    className={styles.card}
    name={name}
    data-key="surveys_item_tap_gesture"
    onClick={() => startSurvey(survey, texts)}
    {...tapsAbout('Survey', survey.code)}
  >
    <strong>{survey.name}</strong>
    {survey.endDate && <span>{t('surveys.list.fill_before', { date: formatDate(survey.endDate) })}</span>}
  </Card>
)
