import type { ReactNode } from 'react'
import { Card } from '../Card'
import styles from './SectionCard.module.css'

interface Props {
  title?: string
  /** Such as `LabelRow`s. */
  children: ReactNode
}

/** Rows that belong together, on one card. */
export const SectionCard = ({ title, children }: Props) => (
  <Card className={styles.card}>
    {title && <h2>{title}</h2>}
    {children}
  </Card>
)
