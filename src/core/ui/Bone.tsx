import type { CSSProperties } from 'react'
import styles from './Bone.module.css'

/** A piece of a skeleton, in the shape of what comes. */
export const Bone = ({ height, width = '100%' }: Pick<CSSProperties, 'height' | 'width'>) => (
  <div className={styles.bone} data-bone style={{ height, width }} />
)
