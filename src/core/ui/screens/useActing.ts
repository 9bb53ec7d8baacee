import { useLayoutEffect, useRef } from 'react'
import type { VyrScreenModel } from './screenModel'

/**
 * For what a page or a sheet holds: while an action runs nothing in it can be reached, which takes the focus from it.
 * Afterwards the focus is back where it was.
 */
export function useActing(model: VyrScreenModel | undefined) {
  const acting = !!model?.actionInProgress
  const content = useRef<HTMLDivElement>(null)
  const focused = useRef<Element | null>(null)
  useLayoutEffect(() => {
    if (acting) focused.current = document.activeElement
    else if (content.current?.contains(focused.current)) (focused.current as HTMLElement).focus({ preventScroll: true })
  }, [acting])
  return { ref: content, inert: acting, 'data-acting': acting || undefined }
}
