import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { FilterButton } from '../../core/ui/filters/FilterButton'
import { FilteredScreenModel } from '../../core/ui/filters/filteredScreenModel'
import { filterQuery, type ListFilter } from '../../core/ui/filters/listFilter'
import { ColumnList } from '../../core/ui/lists/ColumnList'
import { ItemList } from '../../core/ui/lists/ItemList'
import { SearchButton } from '../../core/ui/lists/SearchButton'
import type { SearchSource } from '../../core/ui/lists/searchSource'
import { PageBody } from '../../core/ui/screens/PageBody'
import { ListSkeleton } from '../../core/ui/screens/Skeletons'
import { defineScreen } from '../../core/ui/screens/screen'
import { SurveyCard } from './SurveyCard'
import type { Survey } from './survey'
import { SurveysRepository } from './surveysRepository'

/** What the brand and the platform do differently. */
interface Edition {
  texts: 'surveys' | 'ext.surveys'
  /** For a long list: its order, as the member finds it, and the search in it. */
  filter?: () => ListFilter
  search?: SearchSource<Survey>
  /** Two side by side on a large screen. */
  inColumns?: true
}

class SurveysScreenModel extends FilteredScreenModel {
  surveys: readonly Survey[] = []
  filter: ListFilter | undefined

  constructor({ filter }: Edition) {
    super()
    this.filter = filter?.()
  }

  override load() {
    const query = this.filter && filterQuery(this.filter)
    this.watch(services.get(SurveysRepository).watchUnfilled(query), (surveys) => {
      this.surveys = surveys
    })
  }

  override refresh() {
    return services.get(SurveysRepository).refreshSurveys()
  }
}

/** The surveys that wait for the member. */
export const surveysScreen = (edition: Edition) => {
  const { texts, search, inColumns } = edition
  const List = inColumns ? ColumnList : ItemList
  return defineScreen({
    model: () => new SurveysScreenModel(edition),
    title: ({ surveys }) => t(`${texts}.list.title_count`, { count: surveys.length }),
    titleAtOnce: `${texts}.list.title`,
    kind: inColumns ? 'columns' : 'list',
    guest: { text: `${texts}.list.guest`, picture: 'surveys/empty_large' },
    actions: ({ model }) => (
      <>
        {search && <SearchButton source={search} />}
        {model.filter && <FilterButton filter={model.filter} apply={(filter) => model.apply(filter)} />}
      </>
    ),
    empty: ({ surveys }) => !surveys.length && { text: `${texts}.list.empty`, picture: 'surveys/empty_large' },
    loading: () => <ListSkeleton picture={false} />,
    body: ({ model }) => (
      <PageBody data-key="surveys_screen_list">
        <List items={model.surveys} id={({ code }) => code} gap={12} rowHeight={72} label={t(`${texts}.list.title`)}>
          {(survey) => <SurveyCard survey={survey} texts={`${texts}.fill`} />}
        </List>
      </PageBody>
    ),
  })
}
