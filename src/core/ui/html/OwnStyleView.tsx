import { useContext, useLayoutEffect, useRef } from 'react'
import { cleanPage } from './cleanHtml'
import styles from './OwnStyleView.module.css'
import { OwnWay, openLink } from './openLink'

/** A page of the editors that brings its own look. Its rules reach nothing outside it. */
export function OwnStyleView({ html }: { html: string }) {
  const place = useRef<HTMLDivElement>(null)
  const ownWay = useContext(OwnWay)
  useLayoutEffect(() => {
    const root = place.current!.shadowRoot ?? place.current!.attachShadow({ mode: 'open' })
    root.replaceChildren(cleanPage(html))
    const open = (event: Event) => openLink(event, root, ownWay)
    root.addEventListener('click', open)
    return () => root.removeEventListener('click', open)
  }, [html, ownWay])
  return (
    <div className={styles.frame}>
      <div ref={place} className={styles.page} />
    </div>
  )
}
