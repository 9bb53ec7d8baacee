import { type ReactElement, type ReactNode, useEffect, useRef } from 'react'
import { Picture, type PictureName } from '../pictures/Picture'
import { useViewKey } from '../viewKey'
import { announce } from './announcements'
import { PageBody } from './PageBody'
import styles from './StateView.module.css'

interface Props {
  /** An animation comes as an element. */
  picture: PictureName | ReactElement
  title?: string
  /** Or a sentence in which something can be tapped. */
  message?: string | ReactElement
  /** What stands below the message, by the names of their keys. */
  lines?: Readonly<Record<string, string | null>>
  children?: ReactNode
  'data-key'?: string
}

/** Stands in place of the content: nothing there, or nothing to be had. Without a key of its own it is the whole page. */
export function StateView({ picture, title, message, lines = {}, children, ...rest }: Props) {
  const isPage = !rest['data-key']
  const keys = [useViewKey('image'), useViewKey('title'), useViewKey('message')]
  const [image, heading, words] = isPage ? keys : []
  // It comes after the page, where those who can't see it wait for something else. What lies behind another is no news.
  const said = [title, message].filter((part) => part && typeof part === 'string').join('. ')
  const place = useRef<HTMLDivElement>(null)
  useEffect(() => {
    if (!isPage && !place.current!.closest('[inert]')) announce(said)
  }, [isPage, said])
  return (
    <PageBody className={styles.state} {...rest}>
      <div ref={place} className={styles.middle}>
        {typeof picture === 'string' ? <Picture name={picture} size={246} data-key={image} /> : picture}
        {title && <h2 data-key={heading}>{title}</h2>}
        {message !== undefined && (
          <p data-key={words} className={title ? styles.small : undefined}>
            {message}
          </p>
        )}
        {Object.entries(lines).map(([name, line]) => line && <Line key={name} name={name} line={line} />)}
      </div>
      {children}
    </PageBody>
  )
}

const Line = ({ name, line }: { name: string; line: string }) => (
  <p data-key={useViewKey(name)} className={styles.small}>
    {line}
  </p>
)
