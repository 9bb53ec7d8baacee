import { NoDataError } from '../../errors'
import { t } from '../../translations/texts'
import { Button } from '../Button'
import { errorText } from './errorText'
import { StateView } from './StateView'
import type { VyrScreenModel } from './screenModel'

interface Props {
  model: Pick<VyrScreenModel, 'error' | 'reload'>
  of: { key: string }
  'data-key'?: string
  /** The key of the button. */
  retryKey?: string
  /** Where only a part of it is missing. */
  error?: unknown
}

/** Stands in place of what a model couldn't load, with a way to try again. */
export function LoadFailed({ model, of, error = model.error, retryKey = 'error_widget_retry_button', ...rest }: Props) {
  const isWell = error instanceof NoDataError && !!error.told
  return (
    <StateView
      data-key={`${of.key}_error_widget`}
      picture={isWell ? 'core/empty_large' : 'core/error_large'}
      title={isWell ? undefined : t('core.errors.title')}
      message={errorText(error)}
      {...rest}
    >
      {!isWell && (
        <Button name="retry_button" data-key={retryKey} onClick={() => model.reload()}>
          {t('core.common.try_again')}
        </Button>
      )}
    </StateView>
  )
}
