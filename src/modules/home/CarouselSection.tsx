import type { ReactNode } from 'react'
import { Carousel } from '../../core/ui/lists/Carousel'
import { SectionHeading } from '../../core/ui/SectionHeading'

interface Props<T> {
  title: string
  items: readonly T[]
  id: (item: T) => string | number
  children: (item: T) => ReactNode
  /** Shown beside the title. */
  count?: number
  showAll?: () => void
  /** Under this name analytics count the taps on "show all". */
  name: string
  showAllKey?: string
  /** The share of the width that one card takes. */
  share?: number
}

/** A title with the way to all of them, over cards in a row. */
export const CarouselSection = <T,>({
  title,
  items,
  id,
  children,
  count,
  showAll,
  name,
  showAllKey,
  share,
}: Props<T>) => (
  <>
    <SectionHeading count={count} showAll={showAll} name={name} showAllKey={showAllKey}>
      {title}
    </SectionHeading>
    <Carousel label={title} items={items} id={id} share={share}>
      {children}
    </Carousel>
  </>
)
