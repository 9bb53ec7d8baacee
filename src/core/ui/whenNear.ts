import { watchSight } from './watchSight'

/** Calls once when an element comes near what the member sees; gives the way to stop waiting. */
export function whenNear(element: Element, come: () => void) {
  const stop = watchSight(
    element,
    ({ isIntersecting }) => {
      if (!isIntersecting) return
      stop()
      come()
    },
    '400px',
  )
  return stop
}
