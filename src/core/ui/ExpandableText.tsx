import { useLayoutEffect, useRef, useState } from 'react'
import { t } from '../translations/texts'
import { Button } from './Button'
import { ExpandArrow } from './ExpandArrow'
import styles from './ExpandableText.module.css'
import { HtmlContentView } from './html/HtmlContentView'
import { useViewKey } from './viewKey'

interface Props {
  children: string
  lines: 3 | 5 | 7
  /** With the editors' markup. */
  html?: boolean
  /** What stands for the text in its key. */
  view?: string
}

/** A long text of which the first lines show; a tap shows the rest. */
export function ExpandableText({ children, lines, html, view }: Props) {
  const text = useRef<HTMLDivElement>(null)
  const [isLong, setIsLong] = useState(false)
  const [expanded, setExpanded] = useState(false)
  useLayoutEffect(() => {
    const measure = () => {
      const { scrollHeight, clientHeight } = text.current!
      if (!expanded) setIsLong(scrollHeight > clientHeight + 1)
    }
    const observer = new ResizeObserver(measure)
    observer.observe(text.current!)
    return () => observer.disconnect()
  }, [expanded])
  return (
    <div>
      <div
        ref={text}
        data-key={useViewKey(view)}
        className={styles.text}
        style={{ WebkitLineClamp: expanded ? undefined : lines }}
      >
        {html ? <HtmlContentView html={children} /> : children}
      </div>
      {(isLong || expanded) && (
        <Button look="text" name="expand_button" aria-expanded={expanded} onClick={() => setExpanded(!expanded)}>
          {t(expanded ? 'core.common.see_less' : 'core.common.see_more')}
          <ExpandArrow expanded={expanded} size={16} />
        </Button>
      )}
    </div>
  )
}
