import { t } from '../../core/translations/texts'
import { Carousel } from '../../core/ui/lists/Carousel'
import { ColumnList } from '../../core/ui/lists/ColumnList'
import { ItemList } from '../../core/ui/lists/ItemList'
import { SectionHeading } from '../../core/ui/SectionHeading'
import { PageBody } from '../../core/ui/screens/PageBody'
import { CardsSkeleton, type Part } from '../../core/ui/screens/Skeletons'
import { StateView } from '../../core/ui/screens/StateView'
import { useViewKey } from '../../core/ui/viewKey'
import styles from './CatalogueView.module.css'
import { CategoryCard } from './CategoryCard'
import type { CatalogueModel } from './catalogueModel'
import { RewardCard } from './RewardCard'
import type { Reward } from './reward'

interface Props {
  model: CatalogueModel
  heading: 'rewards.list.categories' | 'rewards.list.subcategories'
  /** What is popular shows large. */
  large?: boolean
}

/** The categories to choose from, under what is popular; a list, where there are none or the member has narrowed it. */
export function CatalogueView({ model, heading, large }: Props) {
  const { rewards, subcategories, isNarrowed } = model
  if (!subcategories.length) return <RewardList rewards={rewards} narrowed={isNarrowed} />
  // As many as a finger likes to pass.
  const popular = rewards.slice(0, 20)
  const isWide = large && popular.length > 2
  return (
    <PageBody className={styles.catalogue}>
      {rewards.length > 0 && (
        <>
          <SectionHeading
            name="see_all_rewards_button"
            showAll={rewards.length > popular.length ? () => model.showAll() : undefined}
          >
            {t('rewards.list.top')}
          </SectionHeading>
          <Carousel
            label={t('rewards.list.top')}
            items={popular}
            id={({ code }) => code}
            share={isWide ? 0.9 : 'half'}
            denser
          >
            {(reward) => <RewardCard reward={reward} wide={isWide} />}
          </Carousel>
        </>
      )}
      <SectionHeading>{t(heading)}</SectionHeading>
      <ItemList items={subcategories} id={({ code }) => code} gap={12} label={t(heading)} view="categories_list">
        {(category) => <CategoryCard category={category} open={() => model.open(category)} />}
      </ItemList>
    </PageBody>
  )
}

interface ListProps {
  rewards: readonly Reward[]
  narrowed?: boolean
  empty?: 'empty' | 'empty_wishlist'
}

export function RewardList({ rewards, narrowed, empty = 'empty' }: ListProps) {
  const key = useViewKey('empty_widget')
  return rewards.length ? (
    <PageBody>
      <ColumnList items={rewards} id={({ code }) => code} gap={12} rowHeight={420}>
        {(reward) => <RewardCard reward={reward} wide />}
      </ColumnList>
    </PageBody>
  ) : (
    <StateView
      data-key={key}
      picture={narrowed ? 'core/search_empty_large' : 'rewards/empty_large'}
      message={t(narrowed ? 'core.search.empty' : `rewards.list.${empty}`)}
    />
  )
}

const category: Part = [
  { width: '70%', height: 16 },
  { width: 64, height: 64 },
]

/** A reward over the categories. */
export const CatalogueSkeleton = () => <CardsSkeleton cards={[[{ height: 300 }, 3], [category], [category]]} />
