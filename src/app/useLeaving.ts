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
  const [gone, setGone] = useState<Shown>()
  if (before !== layers) {
    setBefore(layers)
    const last = before.findLast((layer) => !layers.includes(layer))
    if (last) setGone(moved() ? undefined : { layer: last, leaving: isUnder(last, layers) ? 'replaced' : 'leaving' })
  }
  useEffect(() => {
    if (!gone) return
    const timer = setTimeout(() => setGone(undefined), duration)
    return () => clearTimeout(timer)
  }, [gone])

  const shown: Shown[] = layers.map((layer) => ({ layer }))
  if (gone) shown.splice(isUnder(gone.layer, layers) ? -1 : shown.length, 0, gone)
  return shown
}

/** Something newer has come over it. */
const isUnder = ({ id }: Layer, layers: readonly Layer[]) => layers.some((layer) => layer.id > id)
