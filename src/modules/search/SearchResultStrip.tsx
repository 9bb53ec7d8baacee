import { Carousel } from '../../core/ui/lists/Carousel'
import type { ListedKind } from './searchKinds'

/** What was found of a kind, side by side. */
export const SearchResultStrip = ({ kind, items }: { kind: ListedKind; items: readonly unknown[] }) => (
  <Carousel
    label={kind.heading}
    items={items}
    id={kind.id}
    share={kind.widens && items.length === 1 ? 1 : kind.share}
    denser={!kind.flat}
  >
    {kind.card}
  </Carousel>
)
