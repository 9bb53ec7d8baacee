import type { ComponentProps } from 'react'
import { type TextFamily, t } from '../../core/translations/texts'
import { Carousel } from '../../core/ui/lists/Carousel'
import { SectionHeading } from '../../core/ui/SectionHeading'

interface Props<T> extends Omit<ComponentProps<typeof Carousel<T>>, 'label'> {
  /** Begins the keys of its title and of its word for "show all". */
  texts: TextFamily<'title'> & TextFamily<'see_all'>
  /** Shown beside the title. */
  count?: number
  showAll?: () => void
  /** Under this name analytics count the taps on "show all". */
  name: string
  showAllKey?: string
}

/** A title with the way to all of them, over cards in a row. */
export const CarouselSection = <T,>({ texts, count, showAll, name, showAllKey, ...cards }: Props<T>) => (
  <>
    <SectionHeading
      count={count}
      showAll={showAll}
      showAllText={`${texts}.see_all`}
      name={name}
      showAllKey={showAllKey}
    >
      {t(`${texts}.title`)}
    </SectionHeading>
    <Carousel label={t(`${texts}.title`)} denser {...cards} />
  </>
)
