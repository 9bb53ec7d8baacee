import { useEffect, useId, useLayoutEffect, useRef, useState, useSyncExternalStore } from 'react'
import styles from './SheetView.module.css'
import type { VyrScreenModel } from './screenModel'
import type { Close, SheetDefinition } from './sheet'

interface Props {
  sheet: SheetDefinition<VyrScreenModel | undefined, never, never>
  args: unknown
  close: Close<never>
}

const none = () => () => {}
const never = () => 0

/** The frame of every sheet and dialog, and the model that lives as long as it. */
export function SheetView({ sheet: { model: make, title, dialog, body: Body }, args, close }: Props) {
  const [model] = useState(() => make?.(args as never, close))
  useSyncExternalStore(model?.subscribe ?? none, model?.version ?? never)
  useLayoutEffect(() => {
    model?.reload()
    return () => model?.dispose()
  }, [model])

  const panel = useRef<HTMLDivElement>(null)
  useEffect(() => panel.current?.focus(), [])
  const heading = useId()
  return (
    <div className={dialog ? styles.middle : styles.bottom}>
      <button
        type="button"
        tabIndex={-1}
        aria-hidden="true"
        className={styles.veil}
        onClick={() => dialog || close()}
      />
      <div
        ref={panel}
        role="dialog"
        aria-modal="true"
        aria-labelledby={title && heading}
        tabIndex={-1}
        className={styles.panel}
        onKeyDown={({ key }) => key === 'Escape' && !dialog && close()}
      >
        {title && <h2 id={heading}>{title(args as never)}</h2>}
        <Body model={model} args={args as never} close={close} />
      </div>
    </div>
  )
}
