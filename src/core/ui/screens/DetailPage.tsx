import type { ReactNode } from 'react'
import { CollapsingHeader } from './CollapsingHeader'
import { PageBody } from './PageBody'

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
    <PageBody>{children}</PageBody>
  </article>
)
