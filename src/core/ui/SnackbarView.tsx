import { useEffect, useState } from 'react'
import { t } from '../translations/texts'
import { Button } from './Button'
import { Icon } from './Icon'
import styles from './SnackbarView.module.css'
import { hideSnackbar, type Snackbar, type SnackbarType, snackbars, snackbarTypes } from './snackbar'

const defaultTitle = (type: SnackbarType) =>
  t(type === 'success' ? 'core.snackbars.success.title' : 'core.snackbars.error.title')

/** Where the short messages appear, over all pages and sheets. */
export function SnackbarView() {
  const [bar, setBar] = useState<Snackbar>()
  useEffect(() => {
    const shown = snackbars.subscribe(([first]) => setBar(first))
    return () => shown.unsubscribe()
  }, [])
  return (
    <div className={styles.place} role="status">
      {bar && <Bar key={bar.id} bar={bar} />}
    </div>
  )
}

function Bar({ bar: { id, message, button, type = 'information', title = defaultTitle(type) } }: { bar: Snackbar }) {
  const [y, setY] = useState<number>()
  const hide = () => hideSnackbar(id)
  useEffect(() => {
    const timer = setTimeout(() => hideSnackbar(id), snackbarTypes[type] * 1000)
    return () => clearTimeout(timer)
  }, [id, type])
  return (
    <div
      className={`${styles.bar} ${styles[type]}`}
      onTouchStart={({ touches }) => setY(touches[0]!.clientY)}
      onTouchMove={({ touches }) => y !== undefined && Math.abs(touches[0]!.clientY - y) > 24 && hide()}
    >
      <button type="button" className={styles.words} onClick={hide}>
        <span className={styles.sign}>
          <Icon name={type === 'success' ? 'core/check' : 'core/information_icon'} size={18} />
        </span>
        <span>
          <strong>{title}</strong>
          {message && <span>{message}</span>}
        </span>
      </button>
      {button && (
        <Button
          look="text"
          onClick={() => {
            button.run()
            hide()
          }}
        >
          {button.text}
        </Button>
      )}
    </div>
  )
}
