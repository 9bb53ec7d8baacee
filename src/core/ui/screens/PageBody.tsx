import type { ComponentProps } from 'react'
import styles from './PageBody.module.css'

interface Props extends ComponentProps<'div'> {
  as?: 'div' | 'ul' | 'article'
}

/** What a page shows under its bar: cards below each other, clear of the screen's edges. */
export const PageBody = ({ as = 'div', className = '', ...rest }: Props) => {
  const Tag = as as 'div'
  return <Tag className={`${styles.body} ${className}`} {...rest} />
}
