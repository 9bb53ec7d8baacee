import type { ReactNode } from 'react'
import { Card } from './Card'
import styles from './ImageCard.module.css'
import { RemoteImage } from './pictures/RemoteImage'

interface Props {
  /** The picture's path at the platform. */
  file: string | null
  /** Lies over the picture. */
  over?: ReactNode
  title: string
  /** A line or two below the title. */
  children?: ReactNode
  onClick?: () => void
  /** Under this name analytics count its taps. */
  name?: string
  /** From `tapsAbout`. */
  'data-about'?: string
}

/** A row of a list with a picture, such as a coupon or a station. */
export const ImageCard = ({ file, over, title, children, ...card }: Props) => (
  <Card className={styles.card} {...card}>
    <div className={styles.picture}>
      <RemoteImage file={file} />
      {over}
    </div>
    <div className={styles.text}>
      <strong>{title}</strong>
      {children && <div>{children}</div>}
    </div>
  </Card>
)
