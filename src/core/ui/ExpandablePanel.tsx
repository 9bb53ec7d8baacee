import { type ReactNode, useId, useState } from 'react'
import { Card } from './Card'
import { ExpandArrow } from './ExpandArrow'
import styles from './ExpandablePanel.module.css'
import { TapArea } from './TapArea'

interface Props {
  title: string
  children: ReactNode
  /** Stands under the title while the content is hidden. */
  shortcut?: ReactNode
  initiallyExpanded?: boolean
  /** Learns each change, such as to keep it. */
  onToggle?: (expanded: boolean) => void
  /** Under this name analytics count its taps. */
  name?: string
  'data-key'?: string
}

/** A card that shows its content when its title is tapped. */
export function ExpandablePanel({
  title,
  children,
  shortcut,
  initiallyExpanded = false,
  onToggle,
  name = 'expand_button',
  ...key
}: Props) {
  const [expanded, setExpanded] = useState(initiallyExpanded)
  const content = useId()
  const toggle = () => {
    setExpanded(!expanded)
    onToggle?.(!expanded)
  }
  return (
    <Card className={styles.panel}>
      <h2>
        <TapArea name={name} {...key} aria-expanded={expanded} aria-controls={content} onClick={toggle}>
          {title}
          <ExpandArrow expanded={expanded} />
        </TapArea>
      </h2>
      {!expanded && shortcut && <div className={styles.shortcut}>{shortcut}</div>}
      <div id={content} hidden={!expanded}>
        {children}
      </div>
    </Card>
  )
}
