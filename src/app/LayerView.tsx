import { type Dispatch, memo, type SetStateAction, useCallback, useEffect, useRef, useState } from 'react'
import { logger } from '../core/device/logger'
import type { Layer } from '../core/navigation/navigationService'
import { textChanges } from '../core/translations/texts'
import { Guard } from '../core/ui/screens/Guard'
import { IsShown } from '../core/ui/screens/isShown'
import { OnTop } from '../core/ui/screens/phoneHooks'
import { ScreenView } from '../core/ui/screens/ScreenView'
import { useChanges } from '../core/ui/useChanges'
import styles from './LayerView.module.css'

interface Props {
  layer: Layer
  state: 'top' | 'below' | 'covered' | 'leaving' | 'replaced'
  canGoBack: boolean
  /** A sheet over it that leaves it in reach; a tap or Escape here closes that. */
  low: Layer | undefined
  /** Says which sheet stands low. */
  setLow: Dispatch<SetStateAction<Layer | undefined>>
}

const log = logger('LayerView')

/** Once what was tapped has had its effect: the way back leads from the sheet to the page. */
const leave = async (low: Layer) => {
  if (await low.mayLeave()) low.leave()
}

const focusOn = (layer: Element | null) =>
  layer?.querySelector<HTMLElement>('[tabindex="-1"]')?.focus({ preventScroll: true })

/** One page or sheet in its place. It takes the focus when it comes, and gives it back when it goes. */
export const LayerView = memo(({ layer, state, canGoBack, low, setLow }: Props) => {
  // Texts can change under open pages: each reads its own again.
  useChanges(textChanges)
  const frame = useRef<HTMLDivElement>(null)
  const [before] = useState(() => document.activeElement)
  const leaving = state === 'leaving' || state === 'replaced'
  useEffect(() => {
    if (!leaving) {
      if (!frame.current?.contains(document.activeElement)) focusOn(frame.current)
    } else if (before?.closest('[data-state="top"]')) (before as HTMLElement).focus({ preventScroll: true })
    else if (!document.activeElement?.closest('[data-state="top"]'))
      focusOn(document.querySelector('[data-state="top"]'))
  }, [leaving, before])

  // What can't be shown at all takes only its own page or sheet away.
  const fail = (error: unknown) => {
    log.severe('View error', error)
    if (canGoBack) layer.close()
  }
  const stand = useCallback(
    // Another one may stand low under this.
    (isLow: boolean) => setLow((low) => (isLow ? layer : low === layer ? undefined : low)),
    [layer, setLow],
  )
  return (
    <div
      ref={frame}
      className={styles.layer}
      inert={state !== 'top' && !low}
      onClickCapture={low && (() => setTimeout(() => leave(low)))}
      onKeyDown={low && (({ key }) => key === 'Escape' && leave(low))}
      aria-hidden={leaving}
      data-state={state}
      data-transition={'transition' in layer && canGoBack ? layer.transition : undefined}
      data-leaving={leaving || undefined}
      onInput={({ target }) => {
        if ((target as Element).closest('form')) layer.isTyped = true
      }}
    >
      <IsShown value={state === 'top' || state === 'below'}>
        <OnTop value={state === 'top'}>
          <Guard model={{ fail }}>
            {'screen' in layer ? (
              <main className={styles.page} tabIndex={-1}>
                <ScreenView {...layer} canGoBack={canGoBack} />
              </main>
            ) : (
              <layer.View {...layer} stand={stand} />
            )}
          </Guard>
        </OnTop>
      </IsShown>
    </div>
  )
})
