import type { ComponentProps } from 'react'
import { useViewKey } from './viewKey'

export interface TapAreaProps extends ComponentProps<'button'> {
  /** Under this name analytics count its taps, such as "next_button". */
  name?: string
  /** What stands for it in its key, where that isn't its name. */
  view?: string
  /** Its whole key, where that doesn't begin with the page's. */
  'data-key'?: string
}

/** What can be tapped and has no look of its own. */
export function TapArea({ view, ...button }: TapAreaProps) {
  const key = useViewKey(view ?? button.name)
  return <button type="button" data-key={key} {...button} />
}
