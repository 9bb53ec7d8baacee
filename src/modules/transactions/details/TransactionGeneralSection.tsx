import type { ReactNode } from 'react'
import { Card } from '../../../core/ui/Card'
import styles from './TransactionDetails.module.css'

export interface Fact {
  label: string
  /** Without one it doesn't show. */
  value: ReactNode
  /** What it is made of. */
  parts?: readonly (readonly [label: string, value: string])[]
}

/** When it was, what it cost, and which points and coupons came and went with it. */
export const TransactionGeneralSection = ({ title, facts }: { title: string; facts: readonly Fact[] }) => (
  <Card>
    <h2>{title}</h2>
    <dl className={styles.facts}>
      {facts
        .filter(({ value }) => value)
        .map(({ label, value, parts = [] }) => (
          <div key={label}>
            <dt>{label}</dt>
            <dd>{value}</dd>
            {parts.map(([part, value]) => (
              <dd key={part} className={styles.rule}>
                <span>{part}</span>
                <span>{value}</span>
              </dd>
            ))}
          </div>
        ))}
    </dl>
  </Card>
)
