import { useEffect, useState } from 'react'
import type { Layer } from '../core/navigation/navigationService'

interface Shown {
  layer: Layer
  /** It has just closed: it goes away, or stays until the new one has come over it. */
  leaving?: 'leaving' | 'replaced'
}

/** As long as the longest movement. */
const duration = 250

/** What is open, and the top one of what has just closed while it moves. */
export function useLeaving(layers: readonly Layer[], moved: () => boolean): readonly Shown[] {
  const [before, setBefore] = useState(layers)
  const [gone, setGone] = useState<Layer>()
  if (before !== layers) {
    setBefore(layers)
    const last = before.at(-1)
    setGone(last && !layers.includes(last) && !moved() ? last : undefined)
  }
  useEffect(() => {
    if (!gone) return
    const timer = setTimeout(() => setGone(undefined), duration)
    return () => clearTimeout(timer)
  }, [gone])

  const shown: Shown[] = layers.map((layer) => ({ layer }))
  if (!gone) return shown
  const replaced = layers.some(({ id }) => id > gone.id)
  if (replaced) shown.splice(-1, 0, { layer: gone, leaving: 'replaced' })
  else shown.push({ layer: gone, leaving: 'leaving' })
  return shown
}
