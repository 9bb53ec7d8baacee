import type { ReactNode } from 'react'
import { type TextKey, t } from '../translations/texts'
import { AddTile } from './AddTile'
import { Button } from './Button'
import { Card } from './Card'
import styles from './ChooseCard.module.css'

interface Props {
  title: string
  /** What stands in its place until something is chosen. */
  addLabel: string
  /** What has been chosen. */
  children?: ReactNode
  /** Without it, what is there can't be changed. */
  choose?: () => void
  /** Its own word for changing it. null: a tap on what is there does. */
  changeText?: TextKey | null
  /** Under this name analytics count its taps. */
  name?: string
}

/** Something that a larger task needs, such as how to pay or where to deliver: choose it, see it, change it. */
export const ChooseCard = ({ title, addLabel, children, choose, changeText = 'core.common.change', name }: Props) => (
  <Card className={styles.card}>
    <div className={styles.head}>
      <h2>{title}</h2>
      {children && choose && changeText && (
        <Button look="text" name={name} onClick={choose} aria-label={`${t(changeText)}: ${title}`}>
          {t(changeText)}
        </Button>
      )}
    </div>
    {children ||
      (choose && (
        <AddTile name={name} onClick={choose}>
          {addLabel}
        </AddTile>
      ))}
  </Card>
)
