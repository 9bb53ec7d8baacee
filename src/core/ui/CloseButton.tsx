import { t } from '../translations/texts'
import { IconButton } from './IconButton'

/** The cross of a screen that is closed rather than left; `round`: of a sheet. */
export const CloseButton = ({ close, round, ...rest }: { close: () => void; round?: boolean; 'data-key'?: string }) => (
  <IconButton
    icon="core/close_icon"
    size={round ? 16 : 22}
    label={t('core.common.close')}
    name="close_button"
    look={round ? 'soft' : 'plain'}
    onClick={() => close()}
    {...rest}
  />
)
