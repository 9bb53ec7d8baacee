import type { ReactNode } from 'react'
import { CollapsingHeader } from './CollapsingHeader'
import styles from './DetailPage.module.css'

interface Props {
  title: string | null
  /** The picture, or several to swipe through. */
  pictures: ReactNode
  actions?: ReactNode
  /** Cards, the first of them a `DetailCard`. */
  children: ReactNode
}

/** The page of one thing: how it looks, then what there is to know of it. */
export const DetailPage = ({ title, pictures, actions, children }: Props) => (
  <article>
    <CollapsingHeader title={title ?? ''} actions={actions}>
      {pictures}
    </CollapsingHeader>
    <div className={styles.cards}>{children}</div>
  </article>
)
