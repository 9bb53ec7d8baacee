import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { ColumnList } from '../../../core/ui/lists/ColumnList'
import { defineScreen } from '../../../core/ui/screens/screen'
import { VyrScreenModel } from '../../../core/ui/screens/screenModel'
import { SurveyCard } from '../../surveys/SurveyCard'
import type { Survey } from '../../surveys/survey'
import { SurveysRepository } from '../../surveys/surveysRepository'
import styles from './ExtSurveysScreen.module.css'

class ExtSurveysScreenModel extends VyrScreenModel {
  surveys: readonly Survey[] | null = null

  override load() {
    this.watch(services.get(SurveysRepository).watchUnfilled(), (surveys) => {
      this.surveys = surveys
    })
  }

  override refresh() {
    return services.get(SurveysRepository).refreshSurveys()
  }
}

/** What waits to be filled. */
export const ExtSurveysScreen = defineScreen({
  model: () => new ExtSurveysScreenModel(),
  title: ({ surveys }) =>
    surveys ? t('ext.surveys.list.title_count', { count: surveys.length }) : t('ext.surveys.list.title'),
  titleAtOnce: true,
  kind: 'list',
  guest: { text: 'ext.surveys.list.guest', picture: 'surveys/empty_large' },
  empty: ({ surveys }) => !surveys!.length && { text: 'ext.surveys.list.empty', picture: 'surveys/empty_large' },
  body: ({ model }) => (
    <div className={styles.page} data-key="surveys_screen_list">
      <ColumnList
        items={model.surveys!}
        id={({ code }) => code}
        gap={12}
        rowHeight={72}
        label={t('ext.surveys.list.title')}
      >
        {(survey) => <SurveyCard survey={survey} />}
      </ColumnList>
    </div>
  ),
})
