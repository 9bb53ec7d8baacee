import { showQuestion } from '../../core/dialogs/dialogs'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { surveyFill } from './routes'
import type { Survey } from './survey'

export type SurveyTexts = 'surveys.fill' | 'ext.surveys.fill'

/** Opens a survey if the member agrees, once he has read what it is about. */
export async function startSurvey({ code, name, description }: Survey, texts: SurveyTexts) {
  const agreed = await showQuestion({
    title: name ?? '',
    message: description ?? '',
    confirmLabel: t(`${texts}.start_question.confirm`),
    cancelLabel: t(`${texts}.start_question.cancel`),
  })
  if (agreed) await services.get(NavigationService).pushNamed(surveyFill, { surveyCode: code })
}
