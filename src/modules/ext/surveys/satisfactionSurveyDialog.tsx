import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import { defineSheet } from '../../../core/ui/screens/sheet'
import { tapsAbout } from '../../../core/ui/screens/tapsAbout'
import { extSatisfactionSurveyFill, type Visit } from '../../surveys/routes'
import { ExtSurveysService } from './extSurveysService'
import styles from './satisfactionSurveyDialog.module.css'

const texts = 'ext.surveys.satisfaction_fill.start_question'

/** After a visit: whoever doesn't want to be asked now may be asked later. */
export const satisfactionSurveyDialog = defineSheet<Visit>({
  title: () => t(`${texts}.title`),
  body: ({ args, close }) => {
    const fill = () => {
      close()
      services.get(NavigationService).pushNamed(extSatisfactionSurveyFill, args)
    }
    const later = () => {
      services.get(ExtSurveysService).saveSatisfactionOmittedDate()
      close()
    }
    return (
      <div className={styles.choices} {...tapsAbout('SatisfactionSurvey', args.surveyCode)}>
        <p>{t(`${texts}.message`)}</p>
        <Button name="fill_button" onClick={fill}>
          {t(`${texts}.fill`)}
        </Button>
        <Button name="later_button" look="outlined" onClick={later}>
          {t(`${texts}.later`)}
        </Button>
        <Button name="skip_button" look="text" onClick={() => close()}>
          {t(`${texts}.skip`)}
        </Button>
      </div>
    )
  },
})
