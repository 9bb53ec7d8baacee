import type { ReactNode } from 'react'
import { Picture, type PictureName } from '../pictures/Picture'
import { useViewKey } from '../viewKey'
import styles from './StateView.module.css'

interface Props {
  picture: PictureName
  title?: string
  message: string
  children?: ReactNode
  'data-key'?: string
}

/** Stands in place of the content: nothing there, or nothing to be had. Without a key of its own it is the whole page. */
export function StateView({ picture, title, message, children, ...rest }: Props) {
  const isPage = !rest['data-key']
  const keys = [useViewKey('image'), useViewKey('title'), useViewKey('message')]
  const [image, heading, words] = isPage ? keys : []
  return (
    <div className={styles.state} {...rest}>
      <div className={styles.middle}>
        <Picture name={picture} size={246} data-key={image} />
        {title && <h2 data-key={heading}>{title}</h2>}
        <p data-key={words} className={title ? styles.small : undefined}>
          {message}
        </p>
      </div>
      {children}
    </div>
  )
}
