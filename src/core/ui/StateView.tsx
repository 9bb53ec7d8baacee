import type { ReactNode } from 'react'
import { Picture, type PictureName } from './Picture'
import styles from './StateView.module.css'

interface Props {
  picture: PictureName
  title?: string
  message: string
  children?: ReactNode
  'data-key'?: string
}

/** Stands in place of the content: nothing there, or nothing to be had. */
export const StateView = ({ picture, title, message, children, ...rest }: Props) => (
  <div className={styles.state} {...rest}>
    <div className={styles.middle}>
      <Picture name={picture} size={246} />
      {title && <h2>{title}</h2>}
      <p className={title ? styles.small : undefined}>{message}</p>
    </div>
    {children}
  </div>
)
