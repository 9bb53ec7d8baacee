import { useEffect, useLayoutEffect, useRef, useState } from 'react'
import { t } from '../../translations/texts'
import { Button } from '../Button'
import { Icon } from '../pictures/Icon'
import styles from './SnackbarView.module.css'
import { hideSnackbar, type Snackbar, type SnackbarType, snackbars, snackbarTypes } from './snackbar'

const defaultTitle = (type: SnackbarType) =>
  t(type === 'success' ? 'core.snackbars.success.title' : 'core.snackbars.error.title')

/** The height of what the member may want to tap at the foot of the screen: a panel's buttons, the tabs. */
function footHeight() {
  const feet = [...document.querySelectorAll('[data-state="top"] [data-foot]')].filter(
    (foot) => !foot.closest('[inert]') && foot.clientHeight > 0,
  )
  const height = innerHeight - Math.min(innerHeight, ...feet.map((foot) => foot.getBoundingClientRect().top))
  return height < innerHeight / 2 ? height : 0
}

/** Where the short messages appear, over all pages and sheets. */
export function SnackbarView() {
  const [bar, setBar] = useState<Snackbar>()
  const place = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    if (bar) place.current!.style.setProperty('--foot', `${footHeight()}px`)
  }, [bar])
  useEffect(() => {
    const shown = snackbars.subscribe(([first]) => setBar(first))
    return () => shown.unsubscribe()
  }, [])
  return (
    <div ref={place} className={styles.place} role="status">
      {bar && <Bar key={bar.id} bar={bar} />}
    </div>
  )
}

function Bar({ bar }: { bar: Snackbar }) {
  const { id, message, button, lasts, type = 'information', title = defaultTitle(type) } = bar
  const [y, setY] = useState<number>()
  const hide = () => hideSnackbar(id)
  useEffect(() => {
    const timer = lasts ? undefined : setTimeout(() => hideSnackbar(id), snackbarTypes[type] * 1000)
    return () => clearTimeout(timer)
  }, [id, type, lasts])
  return (
    <div
      className={`${styles.bar} ${styles[type]}`}
      data-key="snackbar_view"
      onTouchStart={({ touches }) => setY(touches[0]!.clientY)}
      onTouchMove={({ touches }) => y !== undefined && Math.abs(touches[0]!.clientY - y) > 24 && hide()}
    >
      <button type="button" className={styles.words} onClick={hide}>
        <span className={styles.sign}>
          <Icon name={type === 'success' ? 'core/check' : 'core/snackbar_icon'} size={18} />
        </span>
        <span>
          <strong data-key="snackbar_text_title">{title}</strong>
          {message && <span data-key="snackbar_text_message">{message}</span>}
        </span>
      </button>
      {button && (
        <Button
          look="text"
          data-key="snackbar_touchable_mainButton"
          onClick={() => {
            button.run()
            hide()
          }}
        >
          <span data-key="snackbar_text_mainButtonTitle">{button.text}</span>
        </Button>
      )}
    </div>
  )
}
