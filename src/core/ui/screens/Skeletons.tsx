import type { CSSProperties } from 'react'
import { Bone } from '../Bone'
import { Card } from '../Card'
import { PageBody } from './PageBody'
import styles from './Skeletons.module.css'

/** So many lines of words, a box of a size, or parts side by side. */
export type Part = number | Pick<CSSProperties, 'width' | 'height'> | readonly Part[]

export const times = <T,>(count: number, make: (at: number) => T) => Array.from({ length: count }, (_, at) => make(at))
/** Like words, no two lines are equally long. */
const width = (at: number) => `${[65, 45, 80, 55, 70][at % 5]}%`

/** The shape of what comes, part under part. */
export const Bones = ({ of: parts, from = 0 }: { of: readonly Part[]; from?: number }) => (
  <div className={styles.lines}>
    {parts.map((part, at) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: a part is its place
      <PartBones key={at} part={part} at={from + at} />
    ))}
  </div>
)

function PartBones({ part, at }: { part: Part; at: number }) {
  if (typeof part === 'number')
    return <Bones of={times(part, (line) => ({ width: width(at + line), height: line ? 12 : 16 }))} />
  if (!Array.isArray(part)) return <Bone {...(part as CSSProperties)} />
  return (
    <div className={styles.row}>
      {part.map((one: Part, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a part is its place
        <PartBones key={place} part={one} at={at + place} />
      ))}
    </div>
  )
}

export const CardsSkeleton = ({ cards }: { cards: readonly (readonly Part[])[] }) => (
  <PageBody>
    {cards.map((parts, at) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: a card is its place
      <Card key={at}>
        <Bones of={parts} from={at} />
      </Card>
    ))}
  </PageBody>
)

/** Cards with a picture and a few lines each. */
export const ListSkeleton = ({ rows = 6, picture = true }: { rows?: number; picture?: boolean }) => (
  <CardsSkeleton cards={times(rows, () => [picture ? [{ width: 72, height: 72 }, 2] : 2])} />
)

/** Cards of labels with their values; the number of rows in each. */
export const FactsSkeleton = ({ cards = [4, 2, 3] }: { cards?: readonly number[] }) => (
  <CardsSkeleton cards={cards.map((rows) => times(rows, () => [1, 1]))} />
)

/** A large picture, then a title and a text. */
export const DetailSkeleton = ({ wide = false }: { wide?: boolean }) => (
  <div>
    <div style={{ aspectRatio: wide ? '16 / 9' : '1' }}>
      <Bone height="100%" />
    </div>
    <CardsSkeleton cards={[[{ width: '70%', height: 20 }, { width: '40%', height: 12 }, 6]]} />
  </div>
)

export const FormSkeleton = ({ fields = 4 }: { fields?: number }) => (
  <PageBody>
    {times(fields, (field) => (
      <Bones key={field} of={[{ width: width(field + 1), height: 12 }, { height: 48 }]} />
    ))}
  </PageBody>
)

/** A document: headings and paragraphs. */
export const TextSkeleton = () => (
  <PageBody>
    <Bones
      of={times(12, (line) =>
        line % 4 ? { width: `${100 - ((line * 7) % 30)}%`, height: 14 } : { width: '50%', height: 24 },
      )}
    />
  </PageBody>
)
