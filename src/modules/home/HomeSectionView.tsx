import { useLayoutEffect, useRef, useSyncExternalStore } from 'react'
import { Bone } from '../../core/ui/Bone'
import { whenNear } from '../../core/ui/whenNear'
import type { HomeSectionModel } from './homeSection'
import { useGentleArrival } from './useGentleArrival'

/** One that failed, or has nothing to show, leaves no trace. */
export function HomeSectionView({ model }: { model: HomeSectionModel }) {
  useSyncExternalStore(model.subscribe, model.version)
  const place = useRef<HTMLElement>(null)
  useLayoutEffect(() => {
    const stop = model.isStarted ? undefined : whenNear(place.current!, () => model.start())
    return () => {
      stop?.()
      model.dispose()
    }
  }, [model])
  useGentleArrival(place, model.busy)
  const Body = model.section?.body
  return (
    <section ref={place} data-key={model.key}>
      {model.busy
        ? !model.quiet && <Bone height={124} />
        : !model.error && Body && <Body data={model.data} item={model.item} />}
    </section>
  )
}
