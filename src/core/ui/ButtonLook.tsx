import type { ReactNode } from 'react'
import { useViewKey } from './viewKey'

interface Props {
  /** Under this name analytics count the taps on it, which are taps on the card. */
  name: string
  className?: string
  children: ReactNode
}

/** Looks like a button on a card that is one button as a whole. */
export const ButtonLook = ({ name, className, children }: Props) => (
  <span data-name={name} data-key={useViewKey(name)} className={className}>
    {children}
  </span>
)
