import type { ReactNode } from 'react'
import styles from './Hero.module.css'

/** The brand's blue ground with its large drop, from edge to edge. */
export const Hero = ({ children, className = '' }: { children?: ReactNode; className?: string }) => (
  <div className={`${styles.hero} ${className}`}>{children}</div>
)

/** While what stands on it loads. */
export const HeroSkeleton = ({ height }: { height: number }) => (
  <div className={styles.hero} data-bone style={{ height }} />
)
