import { Children, type CSSProperties, type ReactNode, useContext, useEffect, useRef, useState } from 'react'
import { BackButton } from '../BackButton'
import { PageDots } from '../PageDots'
import { useViewKey } from '../viewKey'
import { watchSight } from '../watchSight'
import styles from './CollapsingHeader.module.css'
import { Pulled } from './PullToRefresh'

interface Props {
  title: string
  actions?: ReactNode
  /** Lies over the lower edge of the picture, such as until when it can be had. */
  strip?: ReactNode
  /** The picture, or several to swipe through. */
  children: ReactNode
}

/** The head of a detail screen: a large picture, of which a plain bar stays when the member scrolls. Pulled down, the picture grows. */
export function CollapsingHeader({ title, actions, strip, children }: Props) {
  const [collapsed, setCollapsed] = useState(false)
  const [page, setPage] = useState(0)
  const key = useViewKey('image')
  const pulled = useContext(Pulled)
  const end = useRef<HTMLDivElement>(null)
  useEffect(() => {
    const bar = end.current!.parentElement!.previousElementSibling!
    const tell = ({ isIntersecting }: IntersectionObserverEntry) => setCollapsed(!isIntersecting)
    return watchSight(end.current!, tell, `-${bar.clientHeight}px 0px 0px`)
  }, [])

  const pictures = Children.toArray(children)
  return (
    <>
      <div className={`${styles.bar} ${collapsed ? styles.collapsed : ''}`}>
        <BackButton look={collapsed ? 'plain' : 'floating'} />
        <span aria-hidden="true">{collapsed && title}</span>
        {actions}
      </div>
      <div
        className={`${styles.head} ${pulled ? '' : styles.resting}`}
        style={{ '--pulled': `${pulled}px` } as CSSProperties}
      >
        {/* biome-ignore lint/a11y/useSemanticElements: a fieldset is for fields */}
        <div
          role="group"
          data-key={key}
          className={styles.pictures}
          aria-label={title}
          tabIndex={pictures.length > 1 ? 0 : undefined}
          onScroll={({ currentTarget: { scrollLeft, clientWidth } }) => setPage(Math.round(scrollLeft / clientWidth))}
        >
          {pictures}
        </div>
        <div className={styles.foot}>
          {pictures.length > 1 && (
            <div className={styles.dots}>
              <PageDots count={pictures.length} page={page} />
            </div>
          )}
          {strip}
        </div>
        <div ref={end} className={styles.end} />
      </div>
    </>
  )
}
