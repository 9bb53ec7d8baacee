import type { ComponentProps } from 'react'
import { useViewKey } from './viewKey'

interface Props extends ComponentProps<'button'> {
  /** Under this name analytics count its taps, such as "next_button". */
  name?: string
  /** Only where it isn't the page's own key with the name behind it. */
  'data-key'?: string
}

/** What can be tapped and has no look of its own. */
export const TapArea = (props: Props) => <button type="button" data-key={useViewKey(props.name)} {...props} />
