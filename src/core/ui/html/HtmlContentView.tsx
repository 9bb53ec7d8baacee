import { useContext, useLayoutEffect, useRef } from 'react'
import styles from './HtmlContentView.module.css'
import { OwnWay, openLink } from './openLink'

type Clean = (html: string) => Node | string
let clean: Clean | undefined

/** Fetches what `HtmlContentView` needs for markup, so that a text is there with the rest of its screen. */
export async function prepareHtml() {
  const { cleanHtml } = await import('./cleanHtml')
  clean = cleanHtml
  return cleanHtml
}

const wordsOf = (html: string) => new DOMParser().parseFromString(html, 'text/html').body.textContent ?? ''

interface Props {
  html: string
  /** A whole page or a mail, where tables make the layout. */
  isPage?: boolean
  className?: string
  'data-key'?: string
}

/** A text of the editors with its markup: in the app's style, with links that open, and nothing that runs. */
export function HtmlContentView({ html, isPage = false, className = '', ...rest }: Props) {
  const place = useRef<HTMLDivElement>(null)
  const ownWay = useContext(OwnWay)
  const isPlain = !/[<&]/.test(html)
  useLayoutEffect(() => {
    if (isPlain) return
    let gone = false
    const show = (content: Node | string) => gone || place.current!.replaceChildren(content)
    if (clean) show(clean(html))
    else
      prepareHtml().then(
        (clean) => show(clean(html)),
        () => show(wordsOf(html)),
      )
    return () => {
      gone = true
    }
  }, [html, isPlain])

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the links inside are what is tapped
    // biome-ignore lint/a11y/useKeyWithClickEvents: on a link, Enter is a click
    <div
      key={String(isPlain)}
      ref={place}
      {...rest}
      className={`${styles.content} ${isPage ? '' : styles.text} ${className}`}
      onClick={(event) => openLink(event, event.currentTarget, ownWay)}
      onErrorCapture={hideImage}
    >
      {isPlain ? html : null}
    </div>
  )
}

function hideImage({ target }: { target: EventTarget }) {
  if (target instanceof HTMLImageElement) target.hidden = true
}
