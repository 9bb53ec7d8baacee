import { useEffect, useRef } from 'react'
import { Bone } from '../../core/ui/Bone'
import { Guard } from '../../core/ui/screens/Guard'
import { useChanges } from '../../core/ui/useChanges'
import { whenNear } from '../../core/ui/whenNear'
import type { HomeSectionModel } from './homeSection'
import { useGentleArrival } from './useGentleArrival'

/** One that failed, or has nothing to show, leaves no trace. */
export function HomeSectionView({ model }: { model: HomeSectionModel }) {
  useChanges(model)
  const place = useRef<HTMLElement>(null)
  // After the first paint, which waits for nothing that has yet to be fetched.
  useEffect(() => {
    const start = () => model.start()
    const stop = model.isStarted ? undefined : model.height ? whenNear(place.current!, start) : start()
    return () => {
      stop?.()
      model.dispose()
    }
  }, [model])
  useGentleArrival(place, model.busy, model.height)
  const { body: Body, loading: Loading } = model.section ?? {}
  const skeleton = Loading ? <Loading /> : model.height > 0 && <Bone height={model.height} />
  return (
    <section ref={place} data-key={model.key}>
      {model.busy
        ? skeleton
        : !model.error &&
          Body && (
            <Guard model={model}>
              <Body data={model.data} item={model.item} />
            </Guard>
          )}
    </section>
  )
}
