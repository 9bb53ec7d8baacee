import { Bone } from './Bone'
import { Card } from './Card'
import styles from './Skeletons.module.css'

const times = <T,>(count: number, make: (at: number) => T) => Array.from({ length: count }, (_, at) => make(at))
/** Like words, no two lines are equally long. */
const width = (at: number) => `${[65, 45, 80, 55, 70][at % 5]}%`

/** Cards with a picture and a few lines each. */
export const ListSkeleton = ({ rows = 6, picture = true }: { rows?: number; picture?: boolean }) => (
  <div className={styles.page}>
    {times(rows, (row) => (
      <Card key={row} className={styles.row}>
        {picture && <Bone width={72} height={72} />}
        <div className={styles.lines}>
          <Bone width={width(row)} height={16} />
          <Bone width={width(row + 2)} height={12} />
        </div>
      </Card>
    ))}
  </div>
)

/** Cards of labels with their values; the number of rows in each. */
export const FactsSkeleton = ({ cards = [4, 2, 3] }: { cards?: readonly number[] }) => (
  <div className={styles.page}>
    {cards.map((rows, at) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: a card is its place
      <Card key={at} className={styles.facts}>
        {times(rows, (row) => (
          <div key={row} className={styles.fact}>
            <Bone width={width(row)} height={16} />
            <Bone width={width(row + 1)} height={16} />
          </div>
        ))}
      </Card>
    ))}
  </div>
)

/** A large picture, then a title and a text. */
export const DetailSkeleton = ({ wide = false }: { wide?: boolean }) => (
  <div>
    <div style={{ aspectRatio: wide ? '16 / 9' : '1' }}>
      <Bone height="100%" />
    </div>
    <div className={styles.page}>
      <Card className={styles.lines}>
        <Bone width="70%" height={20} />
        <Bone width="40%" height={12} />
        {times(6, (line) => (
          <Bone key={line} width={line < 5 ? '100%' : '60%'} height={16} />
        ))}
      </Card>
    </div>
  </div>
)

export const FormSkeleton = ({ fields = 4 }: { fields?: number }) => (
  <div className={styles.page}>
    {times(fields, (field) => (
      <div key={field} className={styles.field}>
        <Bone width={width(field + 1)} height={12} />
        <Bone height={48} />
      </div>
    ))}
  </div>
)

/** A document: headings and paragraphs. */
export const TextSkeleton = () => (
  <div className={`${styles.page} ${styles.lines}`}>
    {times(12, (line) => (
      <Bone key={line} width={line % 4 ? `${100 - ((line * 7) % 30)}%` : '50%'} height={line % 4 ? 14 : 24} />
    ))}
  </div>
)
