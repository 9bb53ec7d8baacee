import { type TextKey, t } from '../../translations/texts'
import type { PictureName } from '../pictures/Picture'
import { ViewKey } from '../viewKey'
import { GuestActions } from './GuestActions'
import { StateView } from './StateView'

/** Stands in place of what only members see. */
export function GuestView({
  text = 'core.guest.message',
  picture = 'core/empty_large',
  ...rest
}: {
  text?: TextKey
  picture?: PictureName
  'data-key'?: string
}) {
  return (
    <StateView picture={picture} message={t(text)} {...rest}>
      <ViewKey value="guest_widget">
        <GuestActions />
      </ViewKey>
    </StateView>
  )
}
