import { useEffect } from 'react'
import { showErrorDialog } from '../../dialogs/dialogs'
import type { VyrScreenModel } from './screenModel'

/** Says why the member's last action failed, until he has read it. */
export function useActionError(model: VyrScreenModel | undefined) {
  const error = model?.actionError ?? null
  useEffect(() => {
    if (error !== null) showErrorDialog(error).then(() => model?.dismissActionError())
  }, [error, model])
}
