import { type ReactNode, useEffect } from 'react'
import { services } from '../../core/services'
import { Button } from '../../core/ui/Button'
import { CloseButton } from '../../core/ui/CloseButton'
import { useViewKey } from '../../core/ui/viewKey'
import { LotteriesRepository } from './lotteriesRepository'
import styles from './Outcome.module.css'

interface Props {
  code: string
  picture: ReactNode
  /** Ends the picture's `data-key`. */
  pictureKey: string
  title: string
  message: string
  action: string
  close: () => void
}

/** How joining a lottery has turned out. */
export function Outcome({ code, picture, pictureKey, title, message, action, close }: Props) {
  // Only now: while it shows, the phone may still end the app.
  useEffect(() => () => void services.find(LotteriesRepository)?.markResultSeen(code), [code])
  return (
    <div className={styles.outcome}>
      <div className={styles.close}>
        <CloseButton round close={close} />
      </div>
      <div data-key={useViewKey(pictureKey)}>{picture}</div>
      <h2>{title}</h2>
      <p>{message}</p>
      <Button name="close_button" view="action_button" onClick={close}>
        {action}
      </Button>
    </div>
  )
}
