import { type ComponentProps, useState } from 'react'
import { showErrorDialog } from '../dialogs/dialogs'
import { Button } from './Button'

interface Props extends Omit<ComponentProps<typeof Button>, 'busy' | 'onClick'> {
  run: () => Promise<unknown>
}

/** For an action outside a screen's own, such as on a card: busy until it is done; the member learns why it fails. */
export function ActionButton({ run, ...rest }: Props) {
  const [busy, setBusy] = useState(false)
  const act = async () => {
    setBusy(true)
    await run().catch(showErrorDialog)
    setBusy(false)
  }
  return <Button busy={busy} onClick={act} {...rest} />
}
