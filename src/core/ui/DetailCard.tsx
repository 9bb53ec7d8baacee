import type { ReactNode } from 'react'
import { Card } from './Card'
import styles from './DetailCard.module.css'
import { Icon } from './pictures/Icon'

interface Props {
  title: string | null
  /** Stands right under the title. */
  subtitle?: string | null
  /** From when it is there, or until when. */
  date?: string | null | false
  children?: ReactNode
}

/** What a thing is called, and the first that is to be said of it. */
export const DetailCard = ({ title, subtitle, date, children }: Props) => (
  <Card className={styles.card}>
    <div>
      <h1>{title}</h1>
      {subtitle && <p>{subtitle}</p>}
    </div>
    {date && (
      <p className={styles.date}>
        <Icon name="core/calendar_icon" size={20} />
        {date}
      </p>
    )}
    {children}
  </Card>
)
