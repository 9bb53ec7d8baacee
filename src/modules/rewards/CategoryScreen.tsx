import { t } from '../../core/translations/texts'
import { FilterButton } from '../../core/ui/filters/FilterButton'
import { SearchButton } from '../../core/ui/lists/SearchButton'
import { defineScreen } from '../../core/ui/screens/screen'
import { BasketButton } from './basket/BasketButton'
import { CatalogueSkeleton, CatalogueView } from './CatalogueView'
import { CatalogueModel } from './catalogueModel'
import { rewardsSearch } from './rewardsSearch'
import type { CategoryArguments } from './routes'

export const CatalogueButtons = ({ model }: { model: CatalogueModel }) =>
  !model.busy &&
  !model.error && (
    <>
      <SearchButton source={rewardsSearch} />
      <FilterButton filter={model.filter.value} apply={(filter) => model.apply(filter)} within={model.ofCategory} />
      <BasketButton count={model.basketCount} />
    </>
  )

const categoryScreen = (listed: boolean) =>
  defineScreen({
    model: (args: CategoryArguments | void) => new CatalogueModel(args ?? {}, listed),
    title: ({ category }) => category?.name ?? t('rewards.list.title'),
    public: true,
    actions: CatalogueButtons,
    loading: CatalogueSkeleton,
    body: ({ model }) => <CatalogueView model={model} heading="rewards.list.subcategories" />,
  })

/** A category with those that lie in it. */
export const CategoryScreen = categoryScreen(false)
/** The rewards of one category, or all of them. */
export const RewardsScreen = categoryScreen(true)
