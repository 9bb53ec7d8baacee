import type { ComponentProps } from 'react'
import { Carousel } from '../../core/ui/lists/Carousel'
import { SectionHeading } from '../../core/ui/SectionHeading'

interface Props<T> extends Omit<ComponentProps<typeof Carousel<T>>, 'label'> {
  title: string
  /** Shown beside the title. */
  count?: number
  showAll?: () => void
  /** Under this name analytics count the taps on "show all". */
  name: string
  showAllKey?: string
}

/** A title with the way to all of them, over cards in a row. */
export const CarouselSection = <T,>({ title, count, showAll, name, showAllKey, ...cards }: Props<T>) => (
  <>
    <SectionHeading count={count} showAll={showAll} name={name} showAllKey={showAllKey}>
      {title}
    </SectionHeading>
    <Carousel label={title} {...cards} />
  </>
)
