import { useEffect, useRef } from 'react'
import { t } from '../translations/texts'
import { Button } from './Button'
import styles from './FailureDialog.module.css'
import { useFeedback } from './phoneHooks'

export function FailureDialog({ message, close }: { message: string; close: () => void }) {
  useFeedback('error')
  const dialog = useRef<HTMLDialogElement>(null)
  useEffect(() => dialog.current?.showModal(), [])
  return (
    <dialog ref={dialog} className={styles.dialog} aria-labelledby="failure" onClose={close}>
      <h2 id="failure">{t('core.errors.title')}</h2>
      <p>{message}</p>
      <Button onClick={() => dialog.current?.close()}>{t('core.common.close')}</Button>
    </dialog>
  )
}
